import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import { onFrame } from '../sockets/frames'
import { HOTLINE } from '../hotline'
import { store, type ChatMessage } from '../store'
import { thisSecond } from '../time'
import { AWAY, presenceOf } from './agents'
import { answerTo } from './answers'

/** User and shop of each token for the older chat. Its messages are not saved. */
const chatsByToken = new Map<string, { userId: number; merchantId: number; origin: string }>()
const MAX_TOKENS = 1000
const ANSWER_DELAY = 1200

export function olderChatToken(userId: number, merchantId: number, origin: string) {
  const token = randomUUID()
  chatsByToken.set(token, { userId, merchantId, origin })
  if (chatsByToken.size > MAX_TOKENS) chatsByToken.delete(chatsByToken.keys().next().value!)
  return token
}

/** Without a token, the platform answers instead of a shop. */
export function olderChatSocket(socket: WebSocket, query: URLSearchParams) {
  const token = query.get('token') ?? ''
  const chat = chatsByToken.get(token)
  if (token && !chat) return socket.close(4001, 'No such token')
  const { userId = 0, merchantId = 0, origin = '' } = chat ?? {}
  const merchant = store.merchants.get(merchantId)
  const sendFrame = (frame: object) => socket.readyState === socket.OPEN && socket.send(JSON.stringify(frame))

  onFrame(socket, (frame) => {
    const now = thisSecond()
    if (frame?.type !== 'text' && frame?.type !== 'image') return
    if (merchant && presenceOf(merchant, now) === AWAY) return void sendFrame({ type: 'msg' })
    const line: ChatMessage = {
      id: '',
      userId,
      merchantId,
      from: 'consumer',
      kind: frame.type,
      msg: String(frame.content),
      at: now,
      isRead: true,
    }
    const { kind, msg } = merchant
      ? answerTo(merchant, [line], now)
      : { kind: 'text', msg: `您好，这里是澜禾汇平台客服。需要帮助，请拨打客服热线 ${HOTLINE}。` }
    const content = kind === 'image' ? origin + msg : msg
    setTimeout(() => sendFrame({ type: kind, content, ctime: thisSecond() }), ANSWER_DELAY)
  })
}
