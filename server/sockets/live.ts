import { setImmediate as nextTurn, setTimeout as sleep } from 'node:timers/promises'
import type { WebSocket } from 'ws'
import { text } from '../buying/input'
import { startAudience } from '../live/audience'
import { signedIn, tokenOf } from '../people/sessions'
import { store } from '../store'
import { thisSecond } from '../time'
import { onFrame, send, type Frame } from './frames'
import { createRateLimiter } from './rateLimiter'

const LONGEST_LINE = 30
const LONGEST_NAME = 40
const writesTooMuch = createRateLimiter(30)
/** News of a room go out together, this often in milliseconds. */
const PACE = 100
/** After so many messages it is everybody else's turn. */
const AT_ONCE = 100
/** Who has so many bytes still to take is not sent more: his connection does not keep up. */
const BACKLOG = 256 * 1024

/** A line that comes again within so many others is the same one, from a phone that did not hear that it had arrived. */
const REMEMBERED = 1000

/** Nobody reads more than that at a time. */
const MOST_NEWS = 1000
/** So much of what was said is told again to a phone that comes back: it shows no more. */
const REPEATED = 100
/** Of the last line that was told in any room. By it a phone knows what it has missed, also after a restart. */
let lastNumber = Date.now()

interface News {
  frame: Frame
  from?: WebSocket
}

class Room {
  readonly listeners = new Set<WebSocket>()
  private news: News[] = []
  private isTelling = false
  private said: Frame[] = []

  /** Lines that have arrived, by whose they are and what he calls them. */
  private readonly known = new Set<string>()

  /** Those whom a room that runs by itself brings along. */
  readonly audience: ReturnType<typeof startAudience>

  constructor(readonly id: number) {
    this.audience = startAudience(id, (frame) => this.tell(frame))
  }

  counts() {
    const online = this.listeners.size + (this.audience?.size ?? 0)
    return { liveId: this.id, online, likes: store.liveLikes.get(this.id) ?? 0, number: lastNumber }
  }

  /** Everybody hears it but whom it is from. */
  tell(frame: Frame, from?: WebSocket) {
    // The app shows one arrival at a time: of a crowd that comes in, the last is enough.
    if (frame.type === 'entry') this.news = this.news.filter((one) => one.frame.type !== 'entry')
    if (this.news.length < MOST_NEWS) this.news.push({ frame, from })
    if (!this.isTelling) void this.deliver()
  }

  /** What was said while somebody's line was silent, after the last that he has heard. */
  repeat(socket: WebSocket, heard: number) {
    for (const frame of this.said)
      if (Number(frame.number) > heard) send(socket, { ...this.counts(), ...frame })
  }

  knows(line: string) {
    return this.known.has(line)
  }
  remember(line: string) {
    this.known.add(line)
    if (this.known.size > REMEMBERED) this.known.delete(this.known.values().next().value!)
  }

  private async deliver() {
    this.isTelling = true
    let sent = 0
    while (this.news.length) {
      await sleep(PACE)
      const counts = this.counts()
      const texts = this.news.flatMap(({ frame }) => (frame.type === 'text' ? frame : []))
      // Also for what is no line: whoever heard it last has heard those before it.
      for (const { frame } of this.news) frame.number = frame.type === 'text' ? ++lastNumber : lastNumber
      this.said = [...this.said, ...texts].slice(-REPEATED)
      const messages = this.news.map(({ frame, from }) => {
        return { from, text: Buffer.from(JSON.stringify({ ...counts, ...frame })) }
      })
      this.news = []
      for (const socket of [...this.listeners])
        for (const { from, text } of messages) {
          if (socket !== from && socket.bufferedAmount < BACKLOG) socket.send(text, { binary: false })
          if (++sent % AT_ONCE === 0) await nextTurn()
        }
    }
    this.isTelling = false
  }
}

/** The rooms that somebody is in. */
const rooms = new Map<number, Room>()

/** Tells everybody in a room, if there is anybody. */
export const tellRoom = (id: number, frame: Frame) => rooms.get(id)?.tell(frame)

export function liveSocket(socket: WebSocket) {
  let room: Room | undefined
  let token = ''

  function leave() {
    room?.listeners.delete(socket)
    if (!room || room.listeners.size) return
    room.audience?.leave()
    rooms.delete(room.id)
  }

  function enter(id: number) {
    leave()
    room = rooms.get(id) ?? new Room(id)
    rooms.set(id, room)
    room.listeners.add(socket)
  }

  socket.on('close', leave)
  onFrame(socket, (frame) => {
    if (frame?.type === 'login') {
      token = tokenOf(Number(frame.uid), frame.proof)
      // From now on the app names its lines, and hears of each.
      return send(socket, { type: 'login' })
    }
    // Some pages hold the room's id as text.
    const id = Number(frame?.liveId)
    if (frame?.type === 'entry' && id) enter(id)
    // Only who is in a room hears of it and speaks there.
    if (!frame || !room || room.id !== id) return send(socket, { type: 'error' })
    if (frame.type === 'heartbeat') return send(socket, { type: 'heartbeat', ...room.counts() })
    // Whatever name a frame carries: who somebody is, his login tells.
    const user = signedIn(token, thisSecond())
    const username = user?.nickname ?? '游客'
    if (frame.type === 'entry') {
      room.repeat(socket, Number(frame.heard))
      room.tell({ type: 'entry', username })
    } else if (frame.type === 'text') {
      const content = text(frame.content, LONGEST_LINE)
      const line = typeof frame.line === 'string' && frame.line.length < LONGEST_NAME ? frame.line : undefined
      const refuse = (msg: string) => send(socket, { type: 'error', msg, line })
      if (!user) return refuse('请先登录')
      if (!content) return refuse('不能发送空消息')
      const arrived = { type: 'said', line, ...room.counts() }
      const own = `${user.id} ${line}`
      if (line && room.knows(own)) return send(socket, arrived)
      if (writesTooMuch(user.id)) return refuse('说得太快啦，歇一会儿再聊')
      // What was refused may be said again.
      if (line) room.remember(own)
      // The app has shown its own line already, and only needs to know that it has arrived.
      room.tell({ type: 'text', username, content, line }, socket)
      send(socket, arrived)
      room.audience?.hear(content)
    }
  })
}
