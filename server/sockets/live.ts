import { setImmediate as nextTurn, setTimeout as sleep } from 'node:timers/promises'
import type { WebSocket } from 'ws'
import { readText } from '../buying/input'
import { startAudience } from '../live/audience'
import { findSignedInUser, findToken } from '../people/sessions'
import { store } from '../store'
import { thisSecond } from '../time'
import { onFrame, send, type Frame } from './frames'
import { createRateLimiter } from './rateLimiter'

const MAX_TEXT_LENGTH = 30
const MAX_ID_LENGTH = 40
const exceedsRateLimit = createRateLimiter(30)
/** Milliseconds during which the messages of a room are collected, to be sent together. */
const SEND_INTERVAL = 100
/** After this many messages, other requests get their turn. */
const BATCH_SIZE = 100
/** A client with more unsent bytes than this misses the messages of the room: its connection is too slow. */
const MAX_UNSENT = 256 * 1024

/** Number of messages whose ids a room remembers. A phone sends a message again if its confirmation was lost. */
const MAX_KNOWN_IDS = 1000

/** Maximum number of messages that wait to be sent: nobody can read more at a time. */
const MAX_PENDING = 1000
/** Maximum number of earlier texts that a phone gets when it connects again: the app shows no more. */
const MAX_RESENT = 100
/**
 * Number of the latest text in any live room. It starts at the current time, so that it also grows over a restart: a
 * phone that connects again requests the texts after the last number that it received.
 */
let lastNumber = Date.now()

interface PendingFrame {
  frame: Frame
  from?: WebSocket
}

class Room {
  readonly viewers = new Set<WebSocket>()
  private pending: PendingFrame[] = []
  private isSending = false
  private sentTexts: Frame[] = []

  /** The latest accepted texts, by user and the id that the app gave them. */
  private readonly knownIds = new Set<string>()

  /** Simulated viewers, in a simulated room. */
  readonly audience: ReturnType<typeof startAudience>

  constructor(readonly id: number) {
    this.audience = startAudience(id, (frame) => this.sendToAll(frame))
  }

  roomStatus() {
    const online = this.viewers.size + (this.audience?.size ?? 0)
    return { liveId: this.id, online, likes: store.liveLikes.get(this.id) ?? 0, number: lastNumber }
  }

  /** Queues a message for the room. `from` does not get it. */
  sendToAll(frame: Frame, from?: WebSocket) {
    // The app shows one new viewer at a time, so the last one of a crowd is enough.
    if (frame.type === 'entry') this.pending = this.pending.filter((one) => one.frame.type !== 'entry')
    if (this.pending.length < MAX_PENDING) this.pending.push({ frame, from })
    if (!this.isSending) void this.sendPending()
  }

  /** Sends the texts after number `lastReceived`, because the phone may have missed them. */
  resendMissed(socket: WebSocket, lastReceived: number) {
    for (const frame of this.sentTexts)
      if (Number(frame.number) > lastReceived) send(socket, { ...this.roomStatus(), ...frame })
  }

  hasReceived(messageKey: string) {
    return this.knownIds.has(messageKey)
  }
  rememberId(messageKey: string) {
    this.knownIds.add(messageKey)
    if (this.knownIds.size > MAX_KNOWN_IDS) this.knownIds.delete(this.knownIds.values().next().value!)
  }

  private async sendPending() {
    this.isSending = true
    let sent = 0
    while (this.pending.length) {
      await sleep(SEND_INTERVAL)
      const counts = this.roomStatus()
      const texts = this.pending.flatMap(({ frame }) => (frame.type === 'text' ? frame : []))
      // Other messages get the number of the last text before them: a phone that connects again requests only later
      // texts.
      for (const { frame } of this.pending) frame.number = frame.type === 'text' ? ++lastNumber : lastNumber
      this.sentTexts = [...this.sentTexts, ...texts].slice(-MAX_RESENT)
      const messages = this.pending.map(({ frame, from }) => {
        return { from, text: Buffer.from(JSON.stringify({ ...counts, ...frame })) }
      })
      this.pending = []
      for (const socket of [...this.viewers])
        for (const { from, text } of messages) {
          if (socket !== from && socket.bufferedAmount < MAX_UNSENT) socket.send(text, { binary: false })
          if (++sent % BATCH_SIZE === 0) await nextTurn()
        }
    }
    this.isSending = false
  }
}

/** Rooms that have viewers. */
const rooms = new Map<number, Room>()

export const sendToRoom = (id: number, frame: Frame) => rooms.get(id)?.sendToAll(frame)

export function liveSocket(socket: WebSocket) {
  let room: Room | undefined
  let token = ''

  function leave() {
    room?.viewers.delete(socket)
    if (!room || room.viewers.size) return
    room.audience?.stop()
    rooms.delete(room.id)
  }

  function enter(id: number) {
    leave()
    room = rooms.get(id) ?? new Room(id)
    rooms.set(id, room)
    room.viewers.add(socket)
  }

  socket.on('close', leave)
  onFrame(socket, (frame) => {
    if (frame?.type === 'login') {
      token = findToken(Number(frame.uid), frame.proof)
      // After this reply, the app gives an id to each message, and expects a confirmation.
      return send(socket, { type: 'login' })
    }
    const id = Number(frame?.liveId)
    if (frame?.type === 'entry' && id) enter(id)
    // Only viewers in the room can send messages there.
    if (!frame || !room || room.id !== id) return send(socket, { type: 'error' })
    if (frame.type === 'heartbeat') return send(socket, { type: 'heartbeat', ...room.roomStatus() })
    // The name comes from the login, because a message could contain any name.
    const user = findSignedInUser(token, thisSecond())
    const username = user?.nickname ?? '游客'
    if (frame.type === 'entry') {
      room.resendMissed(socket, Number(frame.heard))
      room.sendToAll({ type: 'entry', username })
    } else if (frame.type === 'text') {
      const content = readText(frame.content, MAX_TEXT_LENGTH)
      const line =
        typeof frame.line === 'string' && frame.line.length < MAX_ID_LENGTH ? frame.line : undefined
      const refuse = (msg: string) => send(socket, { type: 'error', msg, line })
      if (!user) return refuse('请先登录')
      if (!content) return refuse('不能发送空消息')
      const confirmation = { type: 'said', line, ...room.roomStatus() }
      const messageKey = `${user.id} ${line}`
      if (line && room.hasReceived(messageKey)) return send(socket, confirmation)
      if (exceedsRateLimit(user.id)) return refuse('说得太快啦，歇一会儿再聊')
      // Remembers the id only now, so that a refused message can be sent again.
      if (line) room.rememberId(messageKey)
      // The sender's app shows the message already, and only needs the confirmation.
      room.sendToAll({ type: 'text', username, content, line }, socket)
      send(socket, confirmation)
      room.audience?.answerQuestion(content)
    }
  })
}
