import Fastify, { type FastifyInstance } from 'fastify'
import { apiRoutes } from './api'
import { devRoutes } from './dev'
import { directionRoutes } from './directions'
import { appFiles } from './files'
import { payRoutes } from './buying/methods/pay'
import { pictureRoutes } from './pictures'
import { seedOrders } from './seed/orders'
import { h5Site } from './h5/site'
import { socketRoutes } from './sockets'

export interface ServerOptions {
  port: number
  host: string
  /** The folder of the built app, or "source" to serve it from its sources and follow their changes. */
  app: string
}

const LOCAL = ['127.0.0.1', '::1', 'localhost']

/** The whole backend: the API, uploads, pictures, sockets and the app itself on `port`, the H5 site on the next one. */
export async function startServer({ port, host, app }: ServerOptions) {
  const server = Fastify({ logger: { level: 'error' }, routerOptions: { maxParamLength: 500 } })
  await apiRoutes(server)
  payRoutes(server)
  pictureRoutes(server)
  directionRoutes(server)
  if (LOCAL.includes(host)) devRoutes(server)
  socketRoutes(server)
  if (app === 'source') await appFromSource(server)
  else appFiles(server, app)
  const h5 = await h5Site(port)
  seedOrders(Math.floor(Date.now() / 1000))
  await server.listen({ port, host })
  await h5.listen({ port: port + 1, host })
  return { close: () => Promise.all([server.close(), h5.close()]) }
}

async function appFromSource(server: FastifyInstance) {
  const { createServer } = await import('vite')
  const vite = await createServer({
    // Several backends may serve the sources at once, each with its own cache.
    cacheDir: `node_modules/.vite/${process.env.PORT ?? 'dev'}`,
    server: { middlewareMode: true, hmr: { server: server.server } },
  })
  server.setNotFoundHandler((request, reply) => {
    reply.hijack()
    vite.middlewares(request.raw, reply.raw)
  })
  server.addHook('onClose', () => vite.close())
}
