import { relative } from 'node:path'
import files from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import { responsiveAttributes } from '../src/domain/picture'
import { firstPicture } from './home/homeTabs'

/**
 * Names of files in `assets` contain a hash, so these files never change. Files in `static` and `fonts` can be about a
 * week old, so that they are also available without a connection.
 */
function cacheControlOf(path: string) {
  if (path.startsWith('assets/')) return 'max-age=31536000, immutable'
  if (/^(static|fonts)\//.test(path)) return 'max-age=3600, stale-while-revalidate=604800'
  return 'no-cache'
}

/** Lets routes send files, and serves the built app from `root` if that is given. */
export async function fileRoutes(server: FastifyInstance, root?: string) {
  server.delete('/cache', (_request, reply) =>
    reply.header('Clear-Site-Data', '"cache"').send({ done: true }),
  )
  if (!root) return void (await server.register(files, { serve: false }))
  await server.register(files, {
    root,
    cacheControl: false,
    // The build also writes compressed copies of some files.
    preCompressed: true,
    setHeaders(reply, file) {
      const path = relative(root, file).replace(/\.(br|gz)$/, '')
      reply.header('Cache-Control', cacheControlOf(path))
      if (path !== 'index.html') return
      reply.headers(PAGE_HEADERS)
      reply.headers(pictureHeaders())
    },
  })
}

/**
 * Lets the browser load the first picture of the home page before the app has requested its content. `Link` starts the
 * download; `Server-Timing`, which a page can read, tells the app the address.
 */
function pictureHeaders() {
  const picture = firstPicture(Date.now() / 1000)
  if (!picture) return {}
  const { srcset, sizes } = responsiveAttributes(picture, 750)
  return {
    Link: `<${picture}>; rel=preload; as=image; imagesrcset="${srcset}"; imagesizes="${sizes}"`,
    'Server-Timing': `picture;desc="${picture}"`,
  }
}

/** Other sites must not show the app in a frame, where they could trick users into tapping its buttons. */
export const PAGE_HEADERS = { 'Content-Security-Policy': "frame-ancestors 'self'" }
