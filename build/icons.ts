import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { readdir, readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type { Plugin } from 'vite'

/**
 * Finds the names of icons in the sources: in `<kx-icon name="heart">` and in data such as `{ icon: 'heart' }`. These
 * icons become one sprite, which needs no script and can be cached.
 */
const ICON_NAMES = /<kx-icon\b[^>]*?\sname="([a-z0-9-]+)"|\bicon: '([a-z0-9-]+)'/g

interface IconSet {
  icons: Record<string, { body: string }>
  aliases?: Record<string, { parent: string }>
}

let iconSet: IconSet | undefined
function bodyOf(name: string) {
  iconSet ??= JSON.parse(
    readFileSync(createRequire(import.meta.url).resolve('@iconify-json/tabler/icons.json'), 'utf8'),
  ) as IconSet
  return iconSet.icons[iconSet.aliases?.[name]?.parent ?? name]?.body
}

async function sourcesUnder(dir: string) {
  const names = await readdir(dir, { recursive: true })
  return names.filter((name) => /\.(vue|ts)$/.test(name)).map((name) => join(dir, name))
}

async function iconSprite(root: string) {
  const names = new Set<string>()
  const missing: string[] = []
  for (const file of await sourcesUnder(join(root, 'src'))) {
    for (const [, tag, data] of (await readFile(file, 'utf8')).matchAll(ICON_NAMES)) names.add((tag ?? data)!)
  }
  const symbols = [...names].sort().flatMap((name) => {
    const body = bodyOf(name)
    if (!body) missing.push(name)
    // The svg that uses the symbol sets these.
    const drawn = body?.replace(/ (stroke-linecap|stroke-linejoin|stroke-width)="[^"]*"/g, '')
    return drawn ? [`<symbol id="${name}" viewBox="0 0 24 24">${drawn}</symbol>`] : []
  })
  return { sprite: `<svg xmlns="http://www.w3.org/2000/svg">${symbols.join('')}</svg>`, missing }
}

export function icons(): Plugin {
  let root = ''
  let fileName = ''
  return {
    name: 'icons',
    /** The file name contains a hash of the content, so that browsers can cache the sprite for good. */
    async config(config, { command }) {
      root = config.root ?? process.cwd()
      if (command !== 'build') return
      const { sprite } = await iconSprite(root)
      fileName = `assets/icons-${createHash('sha256').update(sprite).digest('hex').slice(0, 8)}.svg`
      return { define: { 'import.meta.env.ICONS': JSON.stringify(`/${fileName}`) } }
    },
    configureServer(server) {
      // Kept because browsers request the sprite many times.
      let cachedSprite: ReturnType<typeof iconSprite> | undefined
      server.watcher.on('all', () => (cachedSprite = undefined))
      server.middlewares.use('/icons.svg', async (_request, response, next) => {
        try {
          const { sprite, missing } = await (cachedSprite ??= iconSprite(root))
          if (missing.length) server.config.logger.warn(`No such icon: ${missing.join(', ')}`)
          response.setHeader('Content-Type', 'image/svg+xml')
          response.end(sprite)
        } catch (error) {
          // A source file may disappear while it is read. That must not stop the server.
          cachedSprite = undefined
          next(error)
        }
      })
    },
    async generateBundle() {
      const { sprite, missing } = await iconSprite(root)
      if (missing.length) this.error(`No such icon: ${missing.join(', ')}`)
      this.emitFile({ type: 'asset', fileName, source: sprite })
    },
  }
}
