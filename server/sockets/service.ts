import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import type { ChatKind } from '../../src/contract/chat'
import { SOCKET_LOGIN_ENDED } from '../../src/contract/codes'
import { lengthOf } from '../../src/domain/characters'
import { absenceMessage, agentOf, AWAY, presenceOf } from '../chat/agents'
import { answerTo } from '../chat/answers'
import { saveMessage, messagesOf, markRead, unreadBy } from '../chat/messages'
import { isSafeInput } from '../safeInput'
import { isSaveFailing } from '../snapshot'
import { store, type Merchant } from '../store'
import { thisSecond } from '../time'
import { uploadedPicture } from '../uploads'
import { onFrame, send, type Frame } from './frames'
import { createRateLimiter } from './rateLimiter'

/**
 * Customer service with simulated agents. An agent reads the messages of a user, types for a moment and answers. An
 * agent who is away answers only after returning.
 */
const READ_DELAY = 400
const TYPING_DELAY = 800
const ANSWER_DELAY = 2200
/** Milliseconds between two checks of the agents' status. */
const STATUS_CHECK_INTERVAL = 1000

const MAX_TEXT_LENGTH = 200
const MAX_CARD_LENGTH = 4000
/** Maximum length of the id by which the app recognises its message. */
const MAX_ID_LENGTH = 100
const MAX_MESSAGES_PER_MINUTE = 30

const STATUS_NOT_SENT = -1

interface Connection {
  token: string
  userId: number
  socket: WebSocket
  /** By shop: the status of its agent at the last check for this connection, or `STATUS_NOT_SENT`. */
  sentStatuses: Map<Merchant, number>
}

const connections = new Set<Connection>()

function sendToUser(userId: number, frame: Frame) {
  for (const one of connections)
    if (one.userId === userId && userOf(one.token) === userId) send(one.socket, frame)
}

/** Finds the user by the first part of a login token, which is all that the socket's address contains of it. */
function userOf(token: string) {
  return [...store.sessions].find(([login]) => login.split('_')[0] === token)?.[1].userId
}

const exceedsRateLimit = createRateLimiter(MAX_MESSAGES_PER_MINUTE)

export function serviceSocket(socket: WebSocket, query: URLSearchParams) {
  const token = query.get('token') ?? ''
  const userId = userOf(token)
  if (userId === undefined) return socket.close(SOCKET_LOGIN_ENDED, 'No such login')

  for (const other of connections) {
    if (other.userId !== userId || other.token === token) continue
    send(other.socket, { type: 'err', msg: 'relogin' })
    other.socket.close()
  }
  const connection: Connection = { token, userId, socket, sentStatuses: new Map() }
  connections.add(connection)
  // Agents who were away during the last connection answer when they are back.
  const lastSenders = new Map(messagesOf(userId).map(({ merchantId, from }) => [merchantId, from]))
  for (const [merchantId, from] of lastSenders)
    if (from === 'consumer') connection.sentStatuses.set(store.merchants.get(merchantId)!, STATUS_NOT_SENT)
  const statusTimer = setInterval(sendStatusChanges, STATUS_CHECK_INTERVAL, connection)
  socket.on('close', () => {
    clearInterval(statusTimer)
    connections.delete(connection)
  })
  onFrame(socket, (frame) => {
    // The login may have ended, for example because the user has set a new password on another phone.
    if (userOf(token) !== userId) return socket.close(SOCKET_LOGIN_ENDED, 'No such login')
    const merchant = store.merchants.get(Number(frame?.merchant_id))
    if (!frame || !merchant) return
    if (frame.type === 'welcome') greet(connection, merchant)
    else if (frame.type === 'chat') receiveMessage(userId, merchant, frame)
    else if (frame.type === 'read') {
      markRead(userId, merchant, 'consumer')
      // The app sends this when the chat is visible again. It ignores statuses while another page covers the chat.
      connection.sentStatuses.set(merchant, STATUS_NOT_SENT)
    }
  })
  send(socket, { type: 'connect' })
}

function agentFields(merchant: Merchant) {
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

function greet({ userId, socket, sentStatuses }: Connection, merchant: Merchant) {
  const agent = agentFields(merchant)
  const msg = `您好，这里是${merchant.name}，我是${agent.from_name}，有什么可以帮您？`
  sentStatuses.set(merchant, agent.kefu_status)
  send(socket, { type: 'text', chat_type: 'text', msg, ...agent, random_string: randomUUID() })
  startAnswering(userId, merchant)
}

/** Sends the changed statuses of the agents in `sentStatuses`. */
function sendStatusChanges({ userId, socket, sentStatuses }: Connection) {
  for (const [merchant, lastStatus] of sentStatuses) {
    const status = presenceOf(merchant, thisSecond())
    if (status === lastStatus) continue
    sentStatuses.set(merchant, status)
    send(socket, { type: 'setting', merchant_id: merchant.id, from_id: merchant.agentId, status })
    startAnswering(userId, merchant)
  }
}

/**
 * Checks the content of a message, and returns it as it is saved: addresses under `/img` and `/uploads` have no host
 * there, except in texts. Returns null if it is not valid.
 */
const contentReaders: Record<ChatKind, (msg: string) => string | null> = {
  text: (msg) => (lengthOf(msg) <= MAX_TEXT_LENGTH ? msg : null),
  image: (msg) => uploadedPicture(msg) ?? null,
  audio: readCard,
  goods: readCard,
  order: readCard,
}

function readCard(msg: string) {
  if (msg.length > MAX_CARD_LENGTH) return null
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

function receiveMessage(userId: number, merchant: Merchant, frame: Frame) {
  const kind = frame.chat_type as ChatKind
  const id = frame.random_string
  if (!Object.hasOwn(contentReaders, kind) || typeof frame.msg !== 'string' || typeof id !== 'string') return
  if (id.length > MAX_ID_LENGTH) return
  const receipt = { type: 'chat_send', random_string: id }
  // Repeated message: its receipt may have been lost.
  if (messagesOf(userId).some((line) => line.id === id)) return sendToUser(userId, receipt)
  const msg = contentReaders[kind](frame.msg)
  // No receipt, so that the app marks the message as unsent.
  if (!msg || exceedsRateLimit(userId) || isSaveFailing()) return
  saveMessage({ id, userId, merchantId: merchant.id, from: 'consumer', kind, msg })
  sendToUser(userId, receipt)
  startAnswering(userId, merchant)
}

/** Conversations in which an agent is about to answer. */
const answeringChats = new Set<string>()

function unansweredMessages(userId: number, merchant: Merchant) {
  const lines = messagesOf(userId, merchant.id)
  return lines.slice(lines.findLastIndex(({ from }) => from === 'service') + 1)
}

function startAnswering(userId: number, merchant: Merchant) {
  if (!unansweredMessages(userId, merchant).length) return
  const about = { merchant_id: merchant.id, from_id: merchant.agentId }
  if (presenceOf(merchant, thisSecond()) === AWAY)
    return sendToUser(userId, { type: 'absence', msg: absenceMessage(merchant), ...about })

  setTimeout(() => {
    if (!unreadBy('service', messagesOf(userId, merchant.id)).length) return
    markRead(userId, merchant, 'service')
    sendToUser(userId, { type: 'read', ...about })
  }, READ_DELAY)
  const conversation = `${userId} ${merchant.id}`
  if (answeringChats.has(conversation)) return
  answeringChats.add(conversation)
  setTimeout(() => sendToUser(userId, { type: 'typing', ...about }), TYPING_DELAY)
  setTimeout(() => {
    answeringChats.delete(conversation)
    answerMessages(userId, merchant)
  }, ANSWER_DELAY)
}

/** Answers all new messages. Several with the same answer get it only once. */
function answerMessages(userId: number, merchant: Merchant) {
  const before = messagesOf(userId, merchant.id)
  const newMessages = unansweredMessages(userId, merchant)
  const sentAnswers = new Set<string>()
  for (const line of newMessages) {
    const { kind, msg } = answerTo(merchant, before.slice(0, before.indexOf(line) + 1), thisSecond())
    if (sentAnswers.has(msg)) continue
    sentAnswers.add(msg)
    const { id } = saveMessage({
      id: randomUUID(),
      userId,
      merchantId: merchant.id,
      from: 'service',
      kind,
      msg,
    })
    sendToUser(userId, {
      type: 'chat',
      chat_type: kind,
      msg,
      ...agentFields(merchant),
      to_id: userId,
      random_string: id,
    })
  }
}
