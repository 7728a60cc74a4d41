import type { FastifyInstance } from 'fastify'
import { PAGE_HEADERS } from './files'

/** Serves the app from its sources, and updates open pages when these change. */
export async function serveSources(server: FastifyInstance) {
  const { createServer } = await import('vite')
  const vite = await createServer({
    // Several servers can serve the sources at once, so each needs its own cache.
    cacheDir: `node_modules/.vite/${process.env.PORT ?? 'dev'}`,
    server: {
      middlewareMode: true,
      hmr: { server: server.server },
      headers: PAGE_HEADERS,
      // The project folder can also contain user data, such as logins.
      fs: { allow: ['src', 'node_modules', 'index.html', 'gallery.html'] },
    },
  })
  server.setNotFoundHandler((request, reply) => {
    reply.hijack()
    vite.middlewares(request.raw, reply.raw)
  })
  server.addHook('onClose', () => vite.close())
}
