import type { Plugin, Rolldown } from 'vite'

const AHEAD = '/src/ahead.ts'
const HOME = '/src/pages/tab/tab.vue'

const inProject = (id: string, path: string) => id.replace(/\/src\/.*/, path)

function withImports(id: string, graph: Rolldown.ChunkingContext) {
  const found = new Set([id])
  for (const one of found) graph.getModuleInfo(one)?.importedIds.forEach((imported) => found.add(imported))
  return found
}

/** Puts all that a file imports into one chunk, save for what a chunk of higher priority has. */
function together(name: string, path: string, priority: number): Rolldown.CodeSplittingGroup {
  let needed: Set<string> | undefined
  return {
    debugName: name,
    priority,
    name(id, graph) {
      if (!id.includes('/src/')) return null
      needed ??= withImports(inProject(id, path), graph)
      return needed.has(id) && !id.includes(HOME) ? name : null
    },
  }
}

/**
 * What the start waits for comes side by side: a small script that asks for the home feed, the app itself, and the
 * home page with all that it draws with. Later pages find their shared parts there.
 */
export function firstPage(): Plugin {
  let root = ''
  return {
    name: 'first-page',
    apply: 'build',
    config: () => ({
      build: {
        rolldownOptions: {
          output: {
            codeSplitting: {
              groups: [
                together('base', AHEAD, 3),
                { name: 'app', tags: ['$initial'], priority: 2 },
                together('parts', HOME, 1),
              ],
            },
          },
        },
      },
    }),
    configResolved(config) {
      root = config.root
    },
    buildStart() {
      this.emitFile({ type: 'chunk', id: root + AHEAD, name: 'ahead' })
    },
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {} }) {
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
        const files = (...names: string[]) => chunks.filter(({ name }) => names.includes(name))
        const home = files('parts', 'tab')
        const styles = home.flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? [])])
        return [
          ...files('ahead').map(({ fileName }) => ({
            tag: 'script',
            attrs: { type: 'module', async: true, crossorigin: true, src: `/${fileName}` },
            injectTo: 'head-prepend' as const,
          })),
          ...[
            ...styles.map((fileName) => ({ rel: 'preload', as: 'style', href: `/${fileName}` })),
            ...home.map(({ fileName }) => ({ rel: 'modulepreload', href: `/${fileName}` })),
          ].map((attrs) => ({ tag: 'link', attrs: { ...attrs, crossorigin: true } })),
        ]
      },
    },
  }
}
