import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'
import { firstRequests } from '../src/firstRequests.ts'

const TAG = '<script type="module" src="/src/ahead.ts"></script>'
/** Placeholder in the inlined script for the files of the first pages. */
const FILES_PLACEHOLDER = 'pageFiles={}'
type Bundle = Rolldown.OutputBundle

/**
 * Files that a page needs in addition to those of the start: its script, the `pageFiles` chunk, their imports and their
 * styles.
 */
function filesOf(route: string, bundle: Bundle) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const found = new Set(
    chunks.filter(({ isEntry }) => isEntry).flatMap(({ fileName, imports }) => [fileName, ...imports]),
  )
  const known = found.size
  const add = (chunk?: Rolldown.OutputChunk) => {
    if (!chunk || found.has(chunk.fileName)) return
    found.add(chunk.fileName)
    chunk.viteMetadata?.importedCss.forEach((file) => found.add(file))
    chunk.imports.forEach((name) => add(chunks.find(({ fileName }) => fileName === name)))
  }
  add(chunks.find(({ name }) => name === 'pageFiles'))
  add(chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(`/src/${route}.vue`)))
  return [...found].slice(known).map((file) => `/${file}`)
}

const STYLES = /\s*<link rel="stylesheet"[^>]*>/g

/** Puts `src/ahead.ts` into the page itself, so that it runs before the app has loaded. */
export function firstPage(): Plugin[] {
  let config: ResolvedConfig
  return [
    {
      name: 'first-script',
      apply: 'build',
      configResolved(resolved) {
        config = resolved
      },
      transformIndexHtml: {
        order: 'pre',
        async handler(html) {
          const { output } = (await build({
            configFile: false,
            logLevel: 'warn',
            resolve: { alias: config.resolve.alias as Record<string, string> },
            build: {
              write: false,
              target: config.build.target,
              rolldownOptions: { input: `${config.root}/src/ahead.ts`, output: { format: 'iife' } },
            },
          })) as Rolldown.RolldownOutput
          return html.replace(TAG, () => `<script>${FILES_PLACEHOLDER};${output[0].code.trim()}</script>`)
        },
      },
    },
    {
      name: 'imports',
      enforce: 'pre',
      apply: 'build',
      // The code that Vite generates calls `importWithFiles` for each `import()`.
      load: (id) =>
        id === '\0vite/preload-helper.js'
          ? "export { importWithFiles as __vitePreload } from '/src/kit/importWithFiles.ts'"
          : undefined,
    },
    {
      name: 'late-styles',
      apply: 'build',
      transformIndexHtml: {
        order: 'post',
        handler(html, { bundle }) {
          const files = Object.keys(firstRequests).map((route) => [route, filesOf(route, bundle!)])
          // Style sheets move to the end of the body: while one loads, the browser renders only what comes before it.
          return html
            .replace(STYLES, '')
            .replace('</body>', () => `${(html.match(STYLES) ?? []).join('')}\n  </body>`)
            .replace(FILES_PLACEHOLDER, () => `pageFiles=${JSON.stringify(Object.fromEntries(files))}`)
        },
      },
    },
  ]
}
