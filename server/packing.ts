import { gzipSync } from 'node:zlib'
import type { FastifyReply, FastifyRequest } from 'fastify'

/**
 * Lists of goods shrink to a fifth. Packed here and now: in the background a reply would wait for the pictures that
 * are drawn there.
 */
export async function pack(request: FastifyRequest, reply: FastifyReply, payload: unknown) {
  const isWorthIt = typeof payload === 'string' && payload.length > 1000
  if (!isWorthIt || !request.headers['accept-encoding']?.includes('gzip')) return payload
  reply.headers({ 'Content-Encoding': 'gzip', Vary: 'Accept-Encoding' }).removeHeader('Content-Length')
  return gzipSync(payload)
}
