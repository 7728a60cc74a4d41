import { relative } from 'node:path'
import files from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import { renditions } from '../src/domain/picture'
import { firstPicture } from './home/homeTabs'

/** Built files carry their content in their names. Drawings must be at hand when the network is gone. */
function cachingOf(path: string) {
  if (path.startsWith('assets/')) return 'max-age=31536000, immutable'
  if (/^(static|fonts)\//.test(path)) return 'max-age=3600, stale-while-revalidate=604800'
  return 'no-cache'
}

/** Lets routes send files, and serves the built app if there is a folder with it. */
export async function fileRoutes(server: FastifyInstance, root?: string) {
  server.delete('/cache', (_request, reply) =>
    reply.header('Clear-Site-Data', '"cache"').send({ done: true }),
  )
  if (!root) return void (await server.register(files, { serve: false }))
  await server.register(files, {
    root,
    cacheControl: false,
    // The build leaves packed copies beside the files.
    preCompressed: true,
    setHeaders(reply, file) {
      const path = relative(root, file).replace(/\.(br|gz)$/, '')
      reply.header('Cache-Control', cachingOf(path))
      if (path !== 'index.html') return
      reply.headers(PAGE_HEADERS)
      reply.headers(pictureHeaders())
    },
  })
}

/**
 * The home page would learn only from its feed with which picture it begins: one header has the browser ask for it
 * at once, the other, which a page can read, names it to the app.
 */
function pictureHeaders() {
  const picture = firstPicture(Date.now() / 1000)
  if (!picture) return {}
  const { srcset, sizes } = renditions(picture, 750)
  return {
    Link: `<${picture}>; rel=preload; as=image; imagesrcset="${srcset}"; imagesizes="${sizes}"`,
    'Server-Timing': `picture;desc="${picture}"`,
  }
}

/** No foreign page may show the app in a frame and have its buttons tapped. */
export const PAGE_HEADERS = { 'Content-Security-Policy': "frame-ancestors 'self'" }
