import { build, type Plugin, type Rolldown } from 'vite'

const TAG = '<script type="module" src="/src/ahead.ts"></script>'

/** Puts the script that runs ahead of the app into the page itself: it must not wait for a file of its own. */
export function firstPage(): Plugin {
  let config: { root: string; resolve: { alias: object } }
  return {
    name: 'first-page',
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
            target: 'es2022',
            rolldownOptions: { input: `${config.root}/src/ahead.ts`, output: { format: 'iife' } },
          },
        })) as Rolldown.RolldownOutput
        return html.replace(TAG, () => `<script>${output[0].code.trim()}</script>`)
      },
    },
  }
}
