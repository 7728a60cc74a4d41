import type { FastifyInstance } from 'fastify'
import { setFaults, type Fault } from './faults'
import { resetStore, store } from './store'

/** For trying things and for tests. Only there while the backend answers to this machine alone. */
export function devRoutes(server: FastifyInstance) {
  server.post('/dev/reset', () => {
    resetStore()
    setFaults([])
    return { reset: true }
  })
  server.get('/dev/sms', (request) => ({
    code: store.smsCodes.get((request.query as { mobile?: string }).mobile ?? '')?.code ?? null,
  }))
  server.post('/dev/faults', (request) => {
    const faults = request.body as Fault[]
    setFaults(faults)
    return { faults }
  })
}
