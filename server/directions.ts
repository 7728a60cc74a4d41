import type { FastifyInstance } from 'fastify'
import { getDistance } from '../src/domain/geo'

/** Streets are longer than the bird's way, by about this much. */
const DETOUR = 1.35
const METRES_PER_MINUTE = new Map<unknown, number>([
  ['driving', 420],
  ['ebicycling', 260],
])

function pointOf(text: unknown) {
  const [lat, lng] = String(text).split(',').map(Number)
  return Number.isFinite(lat) && Number.isFinite(lng) ? { lat: lat!, lng: lng! } : null
}

/**
 * Route planning for the app, so that no map service's key lies in it. This backend has no map and estimates; one
 * that has passes the question on and answers in the same form.
 */
export function directionRoutes(server: FastifyInstance) {
  server.get('/map/direction', (request, reply) => {
    const query = request.query as Record<string, unknown>
    const [from, to] = [pointOf(query.from), pointOf(query.to)]
    const pace = METRES_PER_MINUTE.get(query.mode)
    if (!from || !to || !pace) return reply.code(400).send({ message: 'from, to or mode is missing' })
    const distance = Math.round(getDistance(from.lng, from.lat, to.lng, to.lat) * 1000 * DETOUR)
    return { result: { routes: [{ distance, duration: Math.ceil(distance / pace) }] } }
  })
}
