import { build, type Plugin, type Rolldown } from 'vite'

const TAG = '<script type="module" src="/src/ahead.ts"></script>'
const STYLES = /\s*<link rel="stylesheet"[^>]*>/g

/** Lets the page itself show something before any file of the app has arrived. */
export function firstPage(): Plugin[] {
  let config: { root: string; resolve: { alias: object } }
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
              target: 'es2022',
              rolldownOptions: { input: `${config.root}/src/ahead.ts`, output: { format: 'iife' } },
            },
          })) as Rolldown.RolldownOutput
          return html.replace(TAG, () => `<script>${output[0].code.trim()}</script>`)
        },
      },
    },
    {
      name: 'late-styles',
      apply: 'build',
      transformIndexHtml: {
        order: 'post',
        // A browser draws only what stands above a style sheet that is still on its way.
        handler: (html) =>
          html.replace(STYLES, '').replace('</body>', `${(html.match(STYLES) ?? []).join('')}\n  </body>`),
      },
    },
  ]
}
