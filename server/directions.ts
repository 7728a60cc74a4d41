import type { FastifyInstance } from 'fastify'
import { parsePoint } from '../src/domain/food/delivery'
import { toCoordinates, toSpot } from './town/coordinates'
import { findRoute } from './town/streets'

const METRES_PER_MINUTE = new Map<unknown, number>([
  ['driving', 420],
  ['ebicycling', 260],
])

/**
 * Distance in metres, duration in minutes and path between two places ("latitude,longitude"). Undefined if a place or
 * the mode is missing or invalid.
 */
export function planRoute(from: string, to: string, mode: unknown) {
  const [start, end] = [parsePoint(from), parsePoint(to)]
  const pace = METRES_PER_MINUTE.get(mode)
  if (!start || !end || !pace) return undefined
  const { metres, spots } = findRoute(toSpot(start), toSpot(end))
  return { distance: metres, duration: Math.ceil(metres / pace), path: spots.map(toCoordinates) }
}

/**
 * Route planning through the streets of the sample town. The server does it, so that the app contains no key of a map
 * service.
 */
export function directionRoutes(server: FastifyInstance) {
  server.get('/map/direction', (request, reply) => {
    const { from, to, mode } = request.query as Record<string, unknown>
    const ride = planRoute(String(from), String(to), mode)
    return ride
      ? { result: { routes: [ride] } }
      : reply.code(400).send({ message: 'from, to or mode is missing' })
  })
}
