import type { Plugin } from 'vite'

const FIRST_PAGE = '/src/pages/tab/tab.vue'

/** Lets the browser fetch the home page's code beside the app's own, instead of after it. */
export function firstPage(): Plugin {
  return {
    name: 'first-page',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {} }) {
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
        const page = chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(FIRST_PAGE))
        if (!page) return
        const needed = new Set([page])
        for (const chunk of needed)
          for (const name of chunk.imports) {
            const found = chunks.find(({ fileName }) => fileName === name)
            if (found && !found.isEntry) needed.add(found)
          }
        const styles = [...needed].flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? [])])
        return [
          ...[...needed].map(({ fileName }) => ({ rel: 'modulepreload', href: `/${fileName}` })),
          ...styles.map((fileName) => ({ rel: 'preload', as: 'style', href: `/${fileName}` })),
        ].map((attrs) => ({ tag: 'link', attrs: { ...attrs, crossorigin: true }, injectTo: 'head' as const }))
      },
    },
  }
}
