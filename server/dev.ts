import type { FastifyInstance } from 'fastify'
import { setFaults, type Fault } from './faults'
import { setStatus } from './buying/orders'
import { seedOrders } from './seed/orders'
import { pushToAll } from './sockets/push'
import { resetStore, store } from './store'

/** For trying things and for tests. Only there while the backend answers to this machine alone. */
export function devRoutes(server: FastifyInstance) {
  server.post('/dev/reset', () => {
    resetStore()
    seedOrders(Math.floor(Date.now() / 1000))
    setFaults([])
    return { reset: true }
  })
  server.get('/dev/sms', (request) => ({
    code: store.smsCodes.get((request.query as { mobile?: string }).mobile ?? '')?.code ?? null,
  }))
  server.post('/dev/settings', (request) => Object.assign(store.settings, request.body))
  /** Signs a user in with a given token, without the way through the login page. */
  server.post('/dev/session', (request) => {
    const { token, mobile } = request.body as { token: string; mobile: string }
    const user = store.users.find((one) => one.mobile === mobile)
    if (user) store.sessions.set(token, user.id)
    return { user }
  })
  /** Sends a push message {title, content, jump, task_id} to every running app. */
  server.post('/dev/push', (request) => {
    const { payload, type } = request.body as { payload: unknown; type?: 'receive' | 'click' }
    return { apps: pushToAll(payload, type) }
  })
  server.post('/dev/faults', (request) => {
    const faults = request.body as Fault[]
    setFaults(faults)
    return { faults }
  })
  server.post('/dev/stock', (request) => {
    const { sku, stock } = request.body as { sku: number; stock: number }
    return Object.assign(store.skus.get(sku) ?? {}, { stock })
  })
  server.post('/dev/order', (request) => {
    const { order_id, status } = request.body as { order_id: string; status: number }
    return { done: setStatus(order_id, status, Math.floor(Date.now() / 1000)) }
  })
}
