import type { FastifyInstance } from 'fastify'
import { PAGE_HEADERS } from './files'

/** Serves the app from its sources and lets open pages follow their changes. */
export async function appFromSource(server: FastifyInstance) {
  const { createServer } = await import('vite')
  const vite = await createServer({
    // Several backends may serve the sources at once, each with its own cache.
    cacheDir: `node_modules/.vite/${process.env.PORT ?? 'dev'}`,
    server: {
      middlewareMode: true,
      hmr: { server: server.server },
      headers: PAGE_HEADERS,
      // The folder of the sources also holds what shoppers left, their logins included.
      fs: { allow: ['src', 'node_modules', 'index.html', 'gallery.html'] },
    },
  })
  server.setNotFoundHandler((request, reply) => {
    reply.hijack()
    vite.middlewares(request.raw, reply.raw)
  })
  server.addHook('onClose', () => vite.close())
}
