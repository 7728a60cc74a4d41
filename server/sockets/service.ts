import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import type { ChatLine, Merchant } from '../records'
import { store } from '../store'
import { onFrame, send, type Frame } from './frames'

/**
 * Customer service, with a stand-in for the shops' agents: reads what a shopper writes, types for a moment and
 * answers.
 */
const AGENT = '小禾'
const READS_AFTER = 400
const TYPES_AFTER = 800
const ANSWERS_AFTER = 2200
const LONGEST_TEXT = 200

const kinds = ['text', 'image', 'audio', 'goods', 'order'] as const

const answers: [RegExp, string][] = [
  [/发货|物流|快递|几天|多久/, '付款后我们会尽快打包寄出，寄出后可以在订单里查看物流。'],
  [/退|换|坏|碎|破/, '给您添麻烦了。请在订单里点“申请售后”，附上照片，我们马上处理。'],
  [/券|优惠|便宜|折/, '店铺页可以领取优惠券，下单时会自动为您选最划算的一张。'],
  [/你好|您好|在吗|在么/, '在的，请讲。'],
  [/谢/, '不客气，祝您生活愉快。'],
]

const answersToCards = {
  image: '图片收到了，我看一下，请稍等。',
  audio: '语音收到了，我听一下，请稍等。',
  goods: '这件目前有货，喜欢可以直接下单。想了解尺寸还是材质？',
  order: '订单我看到了，请问需要什么帮助？',
}

interface Connection {
  token: string
  userId: number
  socket: WebSocket
}

const connections = new Set<Connection>()

function tell(userId: number, frame: Frame) {
  for (const one of connections)
    if (one.userId === userId && userOf(one.token) === userId) send(one.socket, frame)
}

/** The address carries only the first part of a login token. */
function userOf(token: string) {
  return [...store.sessions].find(([login]) => login.split('_')[0] === token)?.[1].userId
}

export function serviceSocket(socket: WebSocket, query: URLSearchParams) {
  const token = query.get('token') ?? ''
  const userId = userOf(token)
  if (userId === undefined) return socket.close(4001, 'No such login')

  for (const other of connections) {
    if (other.userId !== userId || other.token === token) continue
    send(other.socket, { type: 'err', msg: 'relogin' })
    other.socket.close()
  }
  const connection = { token, userId, socket }
  connections.add(connection)
  socket.on('close', () => connections.delete(connection))
  onFrame(socket, (frame) => {
    // A new password ends the logins on other phones, and what is open there.
    if (userOf(token) !== userId) return socket.close(4001, 'No such login')
    const merchant = store.merchants.get(Number(frame?.merchant_id))
    if (!frame || !merchant) return
    if (frame.type === 'welcome') greet(socket, merchant)
    else if (frame.type === 'chat') take(userId, merchant, frame)
    else if (frame.type === 'read') markRead(userId, merchant, 'service')
  })
  send(socket, { type: 'connect' })
}

function fromAgent(merchant: Merchant, msg: string) {
  return {
    msg,
    chat_type: 'text',
    role: 'service',
    from_id: merchant.agentId,
    from_name: AGENT,
    from_avatar: merchant.logo,
    kefu_nickname: AGENT,
    kefu_status: 1,
    merchant_id: merchant.id,
    merchant_name: merchant.name,
    random_string: randomUUID(),
  }
}

function greet(socket: WebSocket, merchant: Merchant) {
  const greeting = `您好，这里是${merchant.name}，我是${AGENT}，有什么可以帮您？`
  send(socket, { type: 'text', ...fromAgent(merchant, greeting) })
}

function take(userId: number, merchant: Merchant, frame: Frame) {
  const kind = kinds.find((one) => one === frame.chat_type)
  const { msg, random_string: id } = frame
  if (!kind || typeof msg !== 'string' || !msg || typeof id !== 'string') return
  if (kind === 'text' && msg.length > LONGEST_TEXT) return
  // Without a merchant: that is how the app tells the receipt from a message.
  tell(userId, { type: 'chat_send', random_string: id })
  // A message is sent again when its receipt was lost on the way.
  if (store.chatLines.some((line) => line.userId === userId && line.id === id)) return
  keep({ id, userId, merchantId: merchant.id, from: 'consumer', kind, msg })
  answer(userId, merchant, kind, msg)
}

function keep(line: Omit<ChatLine, 'at' | 'isRead'>) {
  store.chatLines.push({ ...line, at: Math.floor(Date.now() / 1000), isRead: false })
}

function markRead(userId: number, merchant: Merchant, from: ChatLine['from']) {
  for (const line of store.chatLines)
    if (line.userId === userId && line.merchantId === merchant.id && line.from === from) line.isRead = true
}

function answer(userId: number, merchant: Merchant, kind: ChatLine['kind'], msg: string) {
  const about = { merchant_id: merchant.id, from_id: merchant.agentId }
  const text =
    kind === 'text'
      ? (answers.find(([topic]) => topic.test(msg))?.[1] ?? '好的，我确认一下，请稍等。')
      : answersToCards[kind]
  setTimeout(() => {
    markRead(userId, merchant, 'consumer')
    tell(userId, { type: 'read', ...about })
  }, READS_AFTER)
  setTimeout(() => tell(userId, { type: 'typing', ...about }), TYPES_AFTER)
  setTimeout(() => {
    const record = fromAgent(merchant, text)
    keep({
      id: record.random_string,
      userId,
      merchantId: merchant.id,
      from: 'service',
      kind: 'text',
      msg: text,
    })
    tell(userId, { type: 'chat', ...record, to_id: userId })
  }, ANSWERS_AFTER)
}
