import type { FastifyInstance } from 'fastify'
import { dayNumber } from '../src/domain/hotel/stay'
import { setFaults, setContractFilter, type Fault } from './faults'
import type { Sparing } from './contractFilter'
import { setStatus } from './buying/setStatus'
import { nightOf } from './hotel/nights'
import type { Content } from './contents/records'
import type { RoomNight } from './hotel/records'
import { ban } from './live/anchoring'
import { startDraw, type DrawPlan } from './live/draws'
import { answer } from './live/settlements'
import { register } from './people/login'
import { signIn } from './people/sessions'
import { seedPast } from './past'
import { pushToAll } from './sockets/push'
import { resetStore, store } from './store'
import { passTime, thisSecond } from './time'
import { clearUploads } from './uploads'

const LOCAL = /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/

/** For trying things and for tests. Only there while the backend answers to this machine alone. */
export async function devRoutes(server: FastifyInstance) {
  // The browser of this machine also shows foreign pages, which could ask too.
  server.addHook('onRequest', async ({ headers: { host = '', origin } }, reply) => {
    const isOwn = LOCAL.test(host) && (!origin || origin === `http://${host}`)
    if (!isOwn) return reply.code(403).send()
  })
  // Whoever has nothing to tell often sends the header all the same.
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
    // An app from before may still be ending its live: the next one must not have that number.
    store.lastId = Math.max(store.lastId, lastId)
    setFaults([])
    return { reset: true }
  })
  server.get('/sms', (request) => ({
    code: store.smsCodes.get((request.query as { mobile?: string }).mobile ?? '')?.code ?? null,
  }))
  server.post('/settings', (request) => Object.assign(store.settings, request.body))
  /** Signs a user in with a given token, without the way through the login page. */
  server.post('/session', (request) => {
    const { token, mobile } = request.body as { token: string; mobile: string }
    const user = store.users.find((one) => one.mobile === mobile) ?? register(mobile, thisSecond())
    signIn(user, thisSecond(), token)
    return { user }
  })
  /** Keeps a user from publishing for {days}: -1 for good, 0 ends it. */
  server.post('/ban', (request) => {
    const { mobile, days, reason = '' } = request.body as { mobile: string; days: number; reason?: string }
    const user = store.users.find((one) => one.mobile === mobile)
    if (user) user.ban = days ? { at: thisSecond(), days, reason } : undefined
    return { done: !!user }
  })
  /**
   * What the platform thinks of a film or a story {id}: {status} 1 not yet looked at, 2 passed, -1 refused, -2 taken
   * down; {isOnShelf}; {isForAdults}. {topic, isClosed} closes a topic.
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
  /** Sends a push message {payload: {title, content, jump, task_id}} to every running app; {type: 'click'} taps it, too. */
  server.post('/push', (request) => {
    const { payload, type } = request.body as { payload: unknown; type?: 'receive' | 'click' }
    return { apps: pushToAll(payload, type) }
  })
  server.post('/faults', (request) => {
    const faults = request.body as Fault[]
    setFaults(faults)
    return { faults }
  })
  /** Answers hold no more than the contract promises: {leaves} tells what else they lack. Without it all is told again. */
  server.post('/sparing', async (request) => {
    const { leaves } = request.body as { leaves?: Sparing }
    await setContractFilter(leaves)
    return { leaves }
  })
  /** Lets {seconds} pass, so that what takes days can be seen. */
  server.post('/time', (request) => {
    passTime((request.body as { seconds: number }).seconds)
    return { now: thisSecond() }
  })
  /**
   * What the platform does in a live room {live_id}: says something to everybody {notice}, ends it {is_stop}, or draws
   * among its viewers {draw: {word, minutes, winners}}. {ban: {days, reason}} lets its anchor open no other.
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
    const anchor = store.users.find(({ id }) => id === room.userId)
    if (banned && anchor) ban(anchor, banned.days * 86400, banned.reason, thisSecond())
    return {
      done: true,
      draw: draw && startDraw(room, { word: '开窑大吉', minutes: 5, winners: 1, ...draw }, thisSecond()),
    }
  })
  /** Answers an anchor {sn} who asks for his commission: `status` -2 to 2, with a {remark}. */
  server.post('/settlement', (request) => {
    const { sn, status, remark = '' } = request.body as { sn: string; status: number; remark?: string }
    const found = store.settlements.find((one) => one.sn === sn)
    if (found) answer(found, status, remark, thisSecond())
    return { done: Boolean(found) }
  })
  server.post('/stock', (request) => {
    const { sku, stock } = request.body as { sku: number; stock: number }
    return Object.assign(store.skus.get(sku) ?? {}, { stock })
  })
  /** Another price for a night {day} in a kind of room {room}, or more {others} who have booked it. */
  server.post('/night', (request) => {
    const { room, day, ...changes } = request.body as { room: number; day: string } & Partial<RoomNight>
    const kind = store.roomTypes.get(room)
    if (!kind) return { done: false }
    const night = nightOf(kind, dayNumber(day))
    store.roomNights.set(night, { held: 0, ...store.roomNights.get(night), ...changes })
    return store.roomNights.get(night)
  })
  server.post('/order', (request) => {
    const { order_id, status } = request.body as { order_id: string; status: number }
    return { done: setStatus(order_id, status, thisSecond()) }
  })
}
