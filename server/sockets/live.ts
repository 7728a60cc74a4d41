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
/** Milliseconds during which the messages of a room are collected, to be sent together. */
const PACE = 100
/** After this many messages, other requests get their turn. */
const AT_ONCE = 100
/** A client with more unsent bytes than this gets no new messages, because its connection is too slow. */
const BACKLOG = 256 * 1024

/** Number of messages that a room remembers. A phone sends a message again if its confirmation was lost. */
const REMEMBERED = 1000

/** Maximum number of messages that wait to be sent: nobody can read more at a time. */
const MOST_NEWS = 1000
/** Number of earlier messages that a phone gets when it connects again: the app shows no more. */
const REPEATED = 100
/**
 * Number of the latest message in any live room. It starts at the current time, so that it also grows over a restart: a
 * phone requests all messages after the last one that it received.
 */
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

  /** Messages that have arrived, by user and the id that the app gave them. */
  private readonly known = new Set<string>()

  /** Simulated viewers, in a simulated room. */
  readonly audience: ReturnType<typeof startAudience>

  constructor(readonly id: number) {
    this.audience = startAudience(id, (frame) => this.tell(frame))
  }

  counts() {
    const online = this.listeners.size + (this.audience?.size ?? 0)
    return { liveId: this.id, online, likes: store.liveLikes.get(this.id) ?? 0, number: lastNumber }
  }

  /** Sends a message to everybody in the room except its sender. */
  tell(frame: Frame, from?: WebSocket) {
    // The app shows one new viewer at a time, so the last one of a crowd is enough.
    if (frame.type === 'entry') this.news = this.news.filter((one) => one.frame.type !== 'entry')
    if (this.news.length < MOST_NEWS) this.news.push({ frame, from })
    if (!this.isTelling) void this.deliver()
  }

  /** Sends the messages that came after number `heard`, while the phone was not connected. */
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
      // Other messages also get the number of the last text: a phone that has received one has all texts up to it.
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

/** Rooms that have viewers. */
const rooms = new Map<number, Room>()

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
      // After this reply, the app gives an id to each message, and expects a confirmation.
      return send(socket, { type: 'login' })
    }
    // Some pages send the id as text.
    const id = Number(frame?.liveId)
    if (frame?.type === 'entry' && id) enter(id)
    // Only viewers in the room can send messages there.
    if (!frame || !room || room.id !== id) return send(socket, { type: 'error' })
    if (frame.type === 'heartbeat') return send(socket, { type: 'heartbeat', ...room.counts() })
    // The name comes from the login, because a message could contain any name.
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
      // Only now, so that a refused message can be sent again.
      if (line) room.remember(own)
      // The sender's app shows the message already, and only needs the confirmation.
      room.tell({ type: 'text', username, content, line }, socket)
      send(socket, arrived)
      room.audience?.hear(content)
    }
  })
}
