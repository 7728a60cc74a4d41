import { once } from 'node:events'
import { createServer } from 'node:net'
import { networkInterfaces } from 'node:os'
import type { FastifyInstance, FastifyRequest } from 'fastify'

export const isLocal = (host: string) => ['127.0.0.1', '::1', 'localhost'].includes(host)

/** Why the port cannot be used; undefined if it can. */
export async function findPortProblem(port: number, host: string) {
  const probe = createServer()
  try {
    await once(probe.listen({ port, host }), 'listening')
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException
    return code === 'EADDRINUSE' ? 'is in use' : `cannot be used on ${host} (${code})`
  } finally {
    probe.close()
  }
}

/** Origin under which the client reached the server. */
export const originOf = ({ protocol, host }: FastifyRequest) => `${protocol}://${host}`

/** Lets the app send requests from another origin. */
export function allowOrigin(server: FastifyInstance, origin: string) {
  server.addHook('onRequest', async ({ method }, reply) => {
    reply.headers({
      'Access-Control-Allow-Origin': origin,
      'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
      // `Authorization` is for films, see `mediaStoreRoutes`.
      'Access-Control-Allow-Headers': 'Content-Type, v, app_version, platform, Authorization',
    })
    if (method === 'OPTIONS') return reply.code(204).send()
  })
}

/** Origin of the H5 site that belongs to an app origin: it uses the next port. */
export function h5OriginOf(origin: string) {
  const url = new URL(origin)
  url.port = String(Number(url.port || (url.protocol === 'https:' ? 443 : 80)) + 1)
  return url.origin
}

/**
 * Converts a reply to JSON. Adds the origin to the addresses of pictures, films and uploads, because the app can have
 * another one, and replaces "/h5/" by the origin of the H5 site.
 */
export const addOrigins = (reply: object, origin: string) =>
  JSON.stringify(reply)
    .replace(/(?<=[",])\/(img|static|uploads|films)\//g, `${origin}/$1/`)
    .replace(/(?<=")\/h5\//g, () => `${h5OriginOf(origin)}/`)

/** Addresses at which a server that listens on `host` can be reached. */
export function addressesOf(host: string) {
  if (host !== '0.0.0.0' && host !== '::') return [host]
  const all = Object.values(networkInterfaces()).flatMap((found) => found ?? [])
  return all.filter(({ family, internal }) => family === 'IPv4' && !internal).map(({ address }) => address)
}
