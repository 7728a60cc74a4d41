import { join } from 'node:path'
import Fastify from 'fastify'
import { apiRoutes } from './api'
import { payRoutes } from './buying/methods/pay'
import { filmRoutes } from './contents/drawnFilms'
import { mediaStoreRoutes } from './contents/mediaStore'
import type { Database } from './database'
import { devRoutes } from './dev'
import { directionRoutes } from './directions'
import { fileRoutes } from './files'
import { h5Site } from './h5/site'
import { recoverRooms } from './live/rooms'
import { allowOrigin, isLocal } from './network'
import { pictureRoutes } from './pictures'
import { seedPast } from './past'
import { remindOfSignIn } from './points/signIn'
import { remindOfSales } from './shop/reminders'
import { persistStore } from './snapshot'
import { socketRoutes } from './sockets'
import { serveSources } from './sources'
import { thisSecond } from './time'
import { setUploadFolder, uploadRoutes } from './uploads'

export interface ServerOptions {
  port: number
  host: string
  /** Folder of the built app, or "source" to serve the sources and follow their changes. */
  app: string
  /** Another origin from which the app may send requests. */
  appOrigin?: string
  /** Database for user data. Without it, they are lost when the server stops. */
  data?: Database
}

/** Starts the whole server: the API, uploads, pictures, sockets and the app on `port`, the H5 site on the next port. */
export async function startServer({ port, host, app, appOrigin, data }: ServerOptions) {
  const isDev = app === 'source'
  const server = Fastify({
    logger: { level: 'error' },
    routerOptions: { maxParamLength: 500 },
    // If a proxy on this machine adds HTTPS, replies must contain such addresses, or browsers would block the films.
    trustProxy: 'loopback',
  })
  if (appOrigin) allowOrigin(server, appOrigin)
  await fileRoutes(server, isDev ? undefined : app)
  await uploadRoutes(server)
  apiRoutes(server)
  payRoutes(server)
  pictureRoutes(server)
  filmRoutes(server)
  await server.register(mediaStoreRoutes, { prefix: '/store' })
  directionRoutes(server)
  if (isLocal(host)) await server.register(devRoutes, { prefix: '/dev' })
  socketRoutes(server, isDev)
  if (isDev) await serveSources(server)
  const h5 = await h5Site(port)

  const savedStore = data ? persistStore(data) : undefined
  setUploadFolder(data ? join(data.folder, 'uploads') : undefined)
  if (savedStore?.isRestored) recoverRooms()
  else seedPast(thisSecond())
  // Reminders must also be sent while there are no requests.
  const reminderTimer = setInterval(() => {
    remindOfSales(thisSecond())
    remindOfSignIn(thisSecond())
  }, 10_000).unref()
  await server.listen({ port, host })
  await h5.listen({ port: port + 1, host })
  return {
    async close() {
      clearInterval(reminderTimer)
      await Promise.all([server.close(), h5.close()])
      savedStore?.stop()
    },
  }
}
