import { gzipSync } from 'node:zlib'
import type { FastifyReply, FastifyRequest } from 'fastify'

/**
 * Compresses a large reply if the client accepts that. This is synchronous, because background threads may be busy
 * drawing pictures.
 */
export async function compress(request: FastifyRequest, reply: FastifyReply, payload: unknown) {
  const isLarge = typeof payload === 'string' && payload.length > 1000
  if (!isLarge || !request.headers['accept-encoding']?.includes('gzip')) return payload
  reply.headers({ 'Content-Encoding': 'gzip', Vary: 'Accept-Encoding' }).removeHeader('Content-Length')
  return gzipSync(payload)
}
