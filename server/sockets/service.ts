import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import type { ChatKind } from '../../src/contract/chat'
import { LOGIN_GONE } from '../../src/contract/codes'
import { lengthOf } from '../../src/domain/characters'
import { absenceOf, agentOf, AWAY, presenceOf } from '../chat/agents'
import { answerTo } from '../chat/answers'
import { keep, linesOf, markRead, unreadBy } from '../chat/lines'
import { isSafeInput } from '../safeInput'
import { isSaveFailing } from '../snapshot'
import { store, type Merchant } from '../store'
import { thisSecond } from '../time'
import { uploadedPicture } from '../uploads'
import { onFrame, send, type Frame } from './frames'
import { createRateLimiter } from './rateLimiter'

/**
 * Customer service with simulated agents. An agent reads the messages of a user, types for a moment and answers. An
 * agent who is away answers later.
 */
const READS_AFTER = 400
const TYPES_AFTER = 800
const ANSWERS_AFTER = 2200
/** Milliseconds between two checks of whether agents have come or gone. */
const LOOKS_EVERY = 1000

const LONGEST_TEXT = 200
const LONGEST_CARD = 4000
/** Maximum length of the id by which the app recognises its message. */
const LONGEST_ID = 100
/** Maximum number of messages of one user in a minute: more than anybody types. */
const MOST_LINES = 30

const UNTOLD = -1

interface Connection {
  token: string
  userId: number
  socket: WebSocket
  /** The status that was sent last for the agent of each open chat. */
  presences: Map<Merchant, number>
}

const connections = new Set<Connection>()

function tell(userId: number, frame: Frame) {
  for (const one of connections)
    if (one.userId === userId && userOf(one.token) === userId) send(one.socket, frame)
}

/** Finds the user by the first part of a login token, which is all that the address of the socket contains. */
function userOf(token: string) {
  return [...store.sessions].find(([login]) => login.split('_')[0] === token)?.[1].userId
}

const writesTooMuch = createRateLimiter(MOST_LINES)

export function serviceSocket(socket: WebSocket, query: URLSearchParams) {
  const token = query.get('token') ?? ''
  const userId = userOf(token)
  if (userId === undefined) return socket.close(LOGIN_GONE, 'No such login')

  for (const other of connections) {
    if (other.userId !== userId || other.token === token) continue
    send(other.socket, { type: 'err', msg: 'relogin' })
    other.socket.close()
  }
  const connection: Connection = { token, userId, socket, presences: new Map() }
  connections.add(connection)
  const looking = setInterval(tellPresences, LOOKS_EVERY, connection)
  socket.on('close', () => {
    clearInterval(looking)
    connections.delete(connection)
  })
  onFrame(socket, (frame) => {
    // A new password ends the logins on other phones, so their sockets have to be closed, too.
    if (userOf(token) !== userId) return socket.close(LOGIN_GONE, 'No such login')
    const merchant = store.merchants.get(Number(frame?.merchant_id))
    if (!frame || !merchant) return
    if (frame.type === 'welcome') greet(connection, merchant)
    else if (frame.type === 'chat') take(userId, merchant, frame)
    else if (frame.type === 'read') {
      markRead(userId, merchant, 'consumer')
      // The chat continues over a new connection.
      if (!connection.presences.has(merchant)) connection.presences.set(merchant, UNTOLD)
    }
  })
  send(socket, { type: 'connect' })
}

function fromAgent(merchant: Merchant) {
  const { name } = agentOf(merchant)
  return {
    role: 'service',
    from_id: merchant.agentId,
    from_name: name,
    from_avatar: merchant.logo,
    kefu_nickname: name,
    kefu_status: presenceOf(merchant, thisSecond()),
    merchant_id: merchant.id,
    merchant_name: merchant.name,
  }
}

function greet({ userId, socket, presences }: Connection, merchant: Merchant) {
  const agent = fromAgent(merchant)
  const msg = `您好，这里是${merchant.name}，我是${agent.from_name}，有什么可以帮您？`
  presences.set(merchant, agent.kefu_status)
  send(socket, { type: 'text', chat_type: 'text', msg, ...agent, random_string: randomUUID() })
  attend(userId, merchant)
}

/** Sends the new status of an agent to the users who have a chat open. */
function tellPresences({ userId, socket, presences }: Connection) {
  for (const [merchant, told] of presences) {
    const status = presenceOf(merchant, thisSecond())
    if (status === told) continue
    presences.set(merchant, status)
    send(socket, { type: 'setting', merchant_id: merchant.id, from_id: merchant.agentId, status })
    attend(userId, merchant)
  }
}

/**
 * Checks the content of a message, and returns it as it is saved: addresses of this server have no host there. Returns
 * null if it is not valid.
 */
const contents: Record<ChatKind, (msg: string) => string | null> = {
  text: (msg) => (lengthOf(msg) <= LONGEST_TEXT ? msg : null),
  image: (msg) => uploadedPicture(msg) ?? null,
  audio: card,
  goods: card,
  order: card,
}

function card(msg: string) {
  if (msg.length > LONGEST_CARD) return null
  try {
    const record: unknown = JSON.parse(msg)
    // Checked now, because the agent reads the message later, when it can no longer be refused.
    return typeof record === 'object' && record && isSafeInput(record)
      ? msg.replace(/https?:\/\/[^/"]+(?=\/(img|uploads)\/)/g, '')
      : null
  } catch {
    return null
  }
}

function take(userId: number, merchant: Merchant, frame: Frame) {
  const kind = frame.chat_type as ChatKind
  const id = frame.random_string
  if (!Object.hasOwn(contents, kind) || typeof frame.msg !== 'string' || typeof id !== 'string') return
  if (id.length > LONGEST_ID) return
  // Has no merchant, because that is how the app distinguishes a receipt from a message.
  const receipt = { type: 'chat_send', random_string: id }
  // Repeated message: its receipt was lost.
  if (linesOf(userId).some((line) => line.id === id)) return tell(userId, receipt)
  const msg = contents[kind](frame.msg)
  // No receipt, so that the app sends the message again.
  if (!msg || writesTooMuch(userId) || isSaveFailing()) return
  keep({ id, userId, merchantId: merchant.id, from: 'consumer', kind, msg })
  tell(userId, receipt)
  attend(userId, merchant)
}

/** Conversations in which an agent is about to answer. */
const attended = new Set<string>()

function unanswered(userId: number, merchant: Merchant) {
  const lines = linesOf(userId, merchant.id)
  return lines.slice(lines.findLastIndex(({ from }) => from === 'service') + 1)
}

function attend(userId: number, merchant: Merchant) {
  if (!unanswered(userId, merchant).length) return
  const about = { merchant_id: merchant.id, from_id: merchant.agentId }
  if (presenceOf(merchant, thisSecond()) === AWAY)
    return tell(userId, { type: 'absence', msg: absenceOf(merchant), ...about })

  setTimeout(() => {
    if (!unreadBy('service', linesOf(userId, merchant.id)).length) return
    markRead(userId, merchant, 'service')
    tell(userId, { type: 'read', ...about })
  }, READS_AFTER)
  const conversation = `${userId} ${merchant.id}`
  if (attended.has(conversation)) return
  attended.add(conversation)
  setTimeout(() => tell(userId, { type: 'typing', ...about }), TYPES_AFTER)
  setTimeout(() => {
    attended.delete(conversation)
    answer(userId, merchant)
  }, ANSWERS_AFTER)
}

/** Answers all new messages, but does not repeat an answer. */
function answer(userId: number, merchant: Merchant) {
  const before = linesOf(userId, merchant.id)
  const asked = unanswered(userId, merchant)
  const said = new Set<string>()
  for (const line of asked) {
    const { kind, msg } = answerTo(merchant, before.slice(0, before.indexOf(line) + 1), thisSecond())
    if (said.has(msg)) continue
    said.add(msg)
    const { id } = keep({ id: randomUUID(), userId, merchantId: merchant.id, from: 'service', kind, msg })
    tell(userId, {
      type: 'chat',
      chat_type: kind,
      msg,
      ...fromAgent(merchant),
      to_id: userId,
      random_string: id,
    })
  }
}
