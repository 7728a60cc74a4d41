import { readFile } from 'node:fs/promises'
import { extname, join, normalize } from 'node:path'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'
import type { FastifyInstance } from 'fastify'
import { firstPicture } from './home/homeTabs'

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.mp4': 'video/mp4',
  '.wasm': 'application/wasm',
}
const PACKED = /\.(html|js|css|json|svg|wasm)$/

interface File {
  type: string
  content: Buffer
  packed?: Buffer
}

/** Built files carry their content in their names. Drawings must be at hand when the network is gone. */
function cachingOf(path: string) {
  if (path.startsWith('/assets/')) return 'max-age=31536000, immutable'
  if (/^\/(static|fonts)\//.test(path)) return 'max-age=3600, stale-while-revalidate=604800'
  return 'no-cache'
}

/** Serves the built app. Files are read and packed once; their names change with their content. */
export function appFiles(server: FastifyInstance, root: string) {
  const files = new Map<string, Promise<File | null>>()

  async function load(path: string): Promise<File | null> {
    try {
      const content = await readFile(join(root, path))
      const type = TYPES[extname(path)] ?? 'application/octet-stream'
      return { type, content, packed: PACKED.test(path) ? await promisify(gzip)(content) : undefined }
    } catch {
      return null
    }
  }

  server.get('/*', async (request, reply) => {
    const asked = normalize(`/${(request.params as { '*': string })['*']}`)
    const path = asked === '/' ? '/index.html' : asked
    if (!files.has(path)) files.set(path, load(path))
    const file = await files.get(path)!
    if (!file) {
      files.delete(path)
      return reply.code(404).type('text/plain').send('Not found')
    }
    reply.type(file.type)
    reply.header('Cache-Control', cachingOf(path))
    // The home page would learn only from its feed what it begins with.
    const picture = path === '/index.html' && firstPicture(Date.now() / 1000)
    if (picture) reply.header('Link', `<${picture}>; rel=preload; as=image`)
    if (!file.packed || !request.headers['accept-encoding']?.includes('gzip')) return reply.send(file.content)
    return reply.header('Content-Encoding', 'gzip').header('Vary', 'Accept-Encoding').send(file.packed)
  })
}
