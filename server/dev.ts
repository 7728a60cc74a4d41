import type { FastifyInstance } from 'fastify'
import { dayNumber } from '../src/domain/hotel/stay'
import { setFaults, setContractFilter, type Fault } from './faults'
import type { FilterMode } from './contractFilter'
import { setStatus } from './buying/setStatus'
import { nightIdOf } from './hotel/nights'
import type { Content } from './contents/records'
import type { RoomNight } from './hotel/records'
import { banAnchor } from './live/anchoring'
import { startDraw, type DrawPlan } from './live/draws'
import { closeRoom } from './live/rooms'
import { decideSettlement } from './live/settlements'
import { register } from './people/login'
import { signIn } from './people/sessions'
import { seedPast } from './past'
import { pushToAll } from './sockets/push'
import { findUser, resetStore, store } from './store'
import { DAY, passTime, thisSecond } from './time'
import { clearUploads } from './uploads'

const LOCAL = /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/

/** Routes for tests and trials. They exist only while the server listens on `localhost` only. */
export async function devRoutes(server: FastifyInstance) {
  // Other sites that are open in a browser on this machine must not change anything here. A proxy would also pass on
  // requests of other people, and they can choose the host.
  server.addHook('onRequest', async ({ headers }, reply) => {
    const { host = '', origin } = headers
    const isOwn =
      LOCAL.test(host) && (!origin || origin === `http://${host}`) && !headers['x-forwarded-proto']
    if (!isOwn) return reply.code(403).send()
  })
  // Accepts an empty body: many clients send the header `Content-Type: application/json` without one.
  const parse = server.getDefaultJsonParser('error', 'error')
  server.addContentTypeParser<string>('application/json', { parseAs: 'string' }, (request, body, done) => {
    void parse(request, body || '{}', done)
  })
  server.post('/reset', () => {
    const { lastId } = store
    clearUploads()
    passTime()
    resetStore()
    seedPast(thisSecond())
    // Ids are not reused: an app that was open before the reset may still end its live stream by its id.
    store.lastId = Math.max(store.lastId, lastId)
    setFaults([])
    return { reset: true }
  })
  server.get('/sms', (request) => ({
    code: store.smsCodes.get((request.query as { mobile?: string }).mobile ?? '')?.code ?? null,
  }))
  server.post('/settings', (request) => Object.assign(store.settings, request.body))
  /** Signs a user in with the given token, without the login page. */
  server.post('/session', (request) => {
    const { token, mobile } = request.body as { token: string; mobile: string }
    const user = store.users.find((one) => one.mobile === mobile) ?? register(mobile, thisSecond())
    signIn(user, thisSecond(), token)
    return { user }
  })
  /** Bans a user from publishing for {days}: -1 for ever, 0 ends the ban. */
  server.post('/ban', (request) => {
    const { mobile, days, reason = '' } = request.body as { mobile: string; days: number; reason?: string }
    const user = store.users.find((one) => one.mobile === mobile)
    if (user) user.ban = days ? { at: thisSecond(), days, reason } : undefined
    return { done: !!user }
  })
  /**
   * Sets the result of the review of a film or image post {id}: {status} 2 passed, -1 refused, -2 taken down; also
   * {isOnShelf} and {isForAdults}. {topic, isClosed} closes a topic.
   */
  server.post('/content', (request) => {
    const { id, topic, isClosed, ...changes } = request.body as Partial<
      Pick<Content, 'id' | 'status' | 'isOnShelf' | 'isForAdults'> & { topic: number; isClosed: boolean }
    >
    const content = store.contents.get(id ?? 0)
    if (content) Object.assign(content, changes)
    const closed = store.topics.get(topic ?? 0)
    if (closed) closed.isClosed = isClosed
    return { done: !!(content ?? closed) }
  })
  /**
   * Sends a push message {payload: {title, content, jump, task_id}} to all running apps. {type: 'click'} simulates a
   * tap on it instead.
   */
  server.post('/push', (request) => {
    const { payload, type } = request.body as { payload: unknown; type?: 'receive' | 'click' }
    return { apps: pushToAll(payload, type) }
  })
  server.post('/faults', (request) => {
    const faults = request.body as Fault[]
    setFaults(faults)
    return { faults }
  })
  /**
   * Removes optional fields from replies, see `FilterMode`. {leaves} is the mode; without it, replies are complete
   * again.
   */
  server.post('/sparing', async (request) => {
    const { leaves } = request.body as { leaves?: FilterMode }
    await setContractFilter(leaves)
    return { leaves }
  })
  /** Moves the server's clock forward by {seconds}, to test what takes days. */
  server.post('/time', (request) => {
    passTime((request.body as { seconds: number }).seconds)
    return { now: thisSecond() }
  })
  /**
   * Acts as the platform in a live room {live_id}: sends a {notice}, ends the live stream {is_stop}, or starts a draw
   * {draw: {word, minutes, winners}}. In the room of a user, {ban: {days, reason}} bans them from opening another one.
   */
  server.post('/live', (request) => {
    const {
      live_id,
      notice,
      is_stop,
      draw,
      ban: banned,
    } = request.body as {
      live_id: number
      notice?: string
      is_stop?: boolean
      draw?: Partial<DrawPlan>
      ban?: { days: number; reason: string }
    }
    const room = store.liveRooms.get(Number(live_id))
    if (!room) return { done: false }
    if (notice !== undefined) room.notice = notice
    if (is_stop !== undefined) room.isStopped = is_stop
    // A simulated room can be opened again.
    if (is_stop && !room.show) closeRoom(room)
    const anchor = findUser(room.userId)
    if (banned && anchor) banAnchor(anchor, banned.days * DAY, banned.reason, thisSecond())
    return {
      done: true,
      draw: draw && startDraw(room, { word: '开窑大吉', minutes: 5, winners: 1, ...draw }, thisSecond()),
    }
  })
  /** Decides an anchor's request {sn} for commission: {status} from -2 to 2, with a {remark}. */
  server.post('/settlement', (request) => {
    const { sn, status, remark = '' } = request.body as { sn: string; status: number; remark?: string }
    const found = store.settlements.find((one) => one.sn === sn)
    if (found) decideSettlement(found, status, remark, thisSecond())
    return { done: Boolean(found) }
  })
  server.post('/stock', (request) => {
    const { sku, stock } = request.body as { sku: number; stock: number }
    return Object.assign(store.skus.get(sku) ?? {}, { stock })
  })
  /** Changes the price of a night {day} in a room type {room}, or the number of rooms that {others} have booked. */
  server.post('/night', (request) => {
    const { room, day, ...changes } = request.body as { room: number; day: string } & Partial<RoomNight>
    const kind = store.roomTypes.get(room)
    if (!kind) return { done: false }
    const night = nightIdOf(kind, dayNumber(day))
    store.roomNights.set(night, { held: 0, ...store.roomNights.get(night), ...changes })
    return store.roomNights.get(night)
  })
  server.post('/order', (request) => {
    const { order_id, status } = request.body as { order_id: string; status: number }
    return { done: setStatus(order_id, status, thisSecond()) }
  })
}
