import type { ChatKind, QuickReply } from '@/contract/chat'
import type { Merchant } from '@/contract/merchant'
import { conversation } from '@/domain/chat/conversation'
import {
  newIdentity,
  readBody,
  writeBody,
  type ChatMessage,
  type GoodsCard,
  type OrderCard,
  type Voice,
} from '@/domain/chat/message'
import { oneAtATime } from '@/domain/oneAtATime'
import { shopTime } from '@/domain/shopTime'
import { api } from '@/config/api'
import { report } from '@/config/common/tracking'
import { db } from '@/config/db'
import { events, type SocketRecord } from '@/config/events'
import { knownUser, ownerId } from '@/config/session'
import { shared } from '@/config/shared'
import { toast } from '@/kit/ui'

const PATIENCE = 3000
/** So long somebody may take to greet; whoever comes later is welcome still. */
const GREETING_PATIENCE = 8000
const TYPING_LASTS = 3000
const PAGE = 100
const SHOP_KNOWN_FOR = 48 * 3600 * 1000

const OFFLINE = 0
const THERE = 1
const BUSY = 2
const absences: Record<number, string> = {
  [OFFLINE]: '客服不在线',
  [BUSY]: '当前客服繁忙消息回复可能较慢，请您谅解',
}

/** What a message from the input holds, by its kind. The cards are those that are offered. */
interface Outgoing {
  text: string
  image: string
  audio: Voice
  goods: GoodsCard
  order: OrderCard
}

/**
 * The chat of the signed-in shopper with one shop: what goes over the service socket, what the server remembers, and
 * what the phone keeps. A page keeps it in its data and draws it.
 */
export function serviceChat() {
  const user = knownUser()
  const userId = user?.id ?? 0
  /** Messages of this visit: once the line is back they go out again by themselves. */
  const written = new Set<string>()
  let typing: ReturnType<typeof setTimeout>
  let waiting: ReturnType<typeof setTimeout>
  let stopListening: (() => void) | undefined
  let isShow = true
  let greeting: ChatMessage | undefined
  /** Agent and history are there. Who says before that he is there greets, and says nothing else. */
  let isLive = false
  let olderPages = 1
  const older = oneAtATime()

  return {
    user,
    to_data: { id: 0, name: '', avatar: '', merchant_id: '', merchant_name: '' },
    /** -1: not known yet. */
    kefu_status: -1,
    isTyping: false,
    absenceText: '',
    talk: conversation(),
    replay_data: [] as QuickReply[],
    /** The agent has answered, and not only been remembered. */
    isGreeted: false,
    /** Nobody has answered, or there is no line to ask on. */
    isUnanswered: false,
    /** The server's history has been asked for. */
    isHttp: false,
    /** The shop answers no chats. */
    isClosed: false,
    /** The server may know still older messages. */
    hasOlder: true,

    open(merchantId: string, merchantName = '') {
      Object.assign(this.to_data, { merchant_id: merchantId, merchant_name: merchantName })
      const known = db.get(`shop_data_${merchantId}`)
      if (known && known.time + SHOP_KNOWN_FOR > Date.now()) this.takeShop(known.data)
      this.talk.restore(db.get(`newMsgData${merchantId}_${userId}`) || [])
      // Who answered last will do until somebody reports: one can write at once, whatever the line is like.
      const last = this.talk.msgData.findLast(({ role, from_id }) => role === 'service' && from_id)
      if (last)
        Object.assign(this.to_data, { id: last.from_id, name: last.kefu_nickname || last.from_name || '' })
      stopListening = events.on('msgReceiveChat', (frame) => this.receive(frame))
      this.welcome()
      void this.merchant_getdetail()
      void this.chat_replay()
    },
    close() {
      stopListening?.()
      clearTimeout(typing)
      clearTimeout(waiting)
    },
    giveUpWaiting() {
      if (this.isGreeted) return
      this.isUnanswered = true
      // That is no absence. Once the line is back the agent is greeted anew.
      if (shared.isServiceOffline) return
      // A state that was told meanwhile, or the shop's own words for its absence, say more than the silence.
      if (this.kefu_status < 0) this.kefu_status = OFFLINE
      this.absenceText ||= absences[OFFLINE]!
    },
    hide() {
      isShow = false
    },
    /** What came meanwhile went to other pages. */
    show() {
      if (isShow) return
      isShow = true
      void this.catchUp()
    },

    welcome() {
      this.send({ from_id: userId, to_id: 0, role: 'consumer', version: '2', type: 'welcome' })
      clearTimeout(waiting)
      waiting = setTimeout(() => this.giveUpWaiting(), GREETING_PATIENCE)
    },
    /** Somebody else may have signed in while the page lay beneath: nothing of this user may become his. */
    isOwn: () => !userId || ownerId() === userId,
    send(frame: SocketRecord) {
      if (!this.isOwn()) return
      events.emit('app', { type: 'sendMsg', data: { merchant_id: this.to_data.merchant_id, ...frame } })
    },
    tellRead(more = {}) {
      this.send({ from_id: userId, to_id: this.to_data.id, ...more, role: 'consumer', type: 'read' })
    },
    keep() {
      const key = `newMsgData${this.to_data.merchant_id}_${userId}` as const
      if (this.isOwn()) db.set(key, this.talk.tail(db.get(key) || []))
    },

    // ---- what the server knows ----

    takeShop({ logo, name }: Merchant) {
      Object.assign(this.to_data, { avatar: logo, merchant_name: name })
    },
    async merchant_getdetail() {
      const { merchant_id } = this.to_data
      const time = Date.now()
      const reply = await api.merchant_getdetail({ merchant_id })
      if (!reply) return
      this.takeShop(reply.data)
      db.set(`shop_data_${merchant_id}`, { time, data: reply.data })
      this.isClosed = !((reply.data.kefu_id ?? 0) > 0)
    },
    async chat_replay() {
      const reply = await api.chat_replay({ merchant_id: this.to_data.merchant_id })
      if (reply) this.replay_data = reply.data
    },
    async chat_history() {
      const chat = { kf_id: this.to_data.id, merchant_id: this.to_data.merchant_id }
      const asked = shopTime()
      const [rows, unread] = await Promise.all([
        api.chat_history_message({ ...chat, page: 1, limit: PAGE }),
        api.chat_history({ ...chat, version: 2 }),
      ])
      if (rows) {
        this.talk.merge(rows.data)
        if (!this.isHttp) this.hasOlder = rows.data.length === PAGE
      }
      if (unread) this.talk.markUnread(unread.data, asked)
      this.isHttp = true
      this.greet()
      if (isShow) this.tellRead()
      this.keep()
    },
    /** Each step of a scrolling asks for them. */
    loadOlder() {
      return older.run(async () => {
        if (!this.isHttp || !this.hasOlder) return
        const chat = { kf_id: this.to_data.id, merchant_id: this.to_data.merchant_id }
        const reply = await api.chat_history_message({ ...chat, page: olderPages + 1, limit: PAGE })
        if (!reply) return
        olderPages++
        this.hasOlder = reply.data.length === PAGE
        this.talk.merge(reply.data)
      })
    },
    /** After a gap: first what arrived after all, then once more what did not. */
    async catchUp() {
      if (!this.isGreeted) this.welcome()
      if (!this.replay_data.length) void this.chat_replay()
      void this.merchant_getdetail()
      await this.chat_history()
      for (const message of this.talk.open()) if (written.has(message.random_string!)) this.re_send(message)
    },

    // ---- what comes in ----

    receive(frame: SocketRecord) {
      if (frame.type === 'chat_send') {
        if (!this.talk.received(String(frame.random_string)) && this.isHttp) return void this.chat_history()
        return this.keep()
      }
      // Nobody has seen it yet: the next look at the page brings it.
      if (!isShow) return
      if (frame.type === 'reconnection') return void this.catchUp()
      // A shop's id is a text in an address and a number in a frame.
      const isOurs = String(frame.merchant_id) === this.to_data.merchant_id
      if (isOurs && frame.from_id && !this.isGreeted) void this.meet(frame)
      const isAgent = frame.from_id === this.to_data.id
      if (frame.type === 'typing') return void (isOurs && this.showTyping())
      if (frame.type === 'absence') {
        if (isOurs || !frame.merchant_id) this.absenceText = String(frame.msg)
        return
      }
      if (frame.type === 'online') return void (isAgent && this.setStatus(frame.kefu_status))
      if (frame.type === 'setting') return void (isAgent && this.setStatus(frame.status))
      if (frame.type === 'offline') return
      if (frame.type === 'read') {
        if (!isOurs) return
        this.talk.markRead()
        return this.keep()
      }
      if (isOurs) this.takeMessage(frame)
      events.emit('msgReceiveList', { ...frame, isRead: isOurs })
    },
    /** The agent stays the same for as long as the page is open. */
    async meet(frame: SocketRecord) {
      const name = String(frame.kefu_nickname || frame.from_name || '')
      Object.assign(this.to_data, { id: frame.from_id, name })
      this.isGreeted = true
      await this.chat_history()
      isLive = true
    },
    takeMessage(frame: SocketRecord) {
      const { chat_type, is_cancel, random_string } = frame as Partial<ChatMessage>
      this.isTyping = false
      const isGreeting = !isLive && frame.kefu_status === THERE
      if (isGreeting || (frame.type === 'text' && frame.kefu_status !== undefined))
        this.setStatus(frame.kefu_status)
      const message = {
        ...frame,
        role: 'service',
        msg: readBody(chat_type, frame.msg),
        date: shopTime(),
        isRead: false,
        is_cancel,
        random_string,
      } as ChatMessage
      if (isGreeting) greeting = message
      else if ((isLive || frame.type === 'chat') && message.msg !== '') this.talk.add(message)
      this.tellRead({ msg_id: frame.msg_id ?? 0 })
      this.keep()
    },
    /** It stands below what was said before. One that nobody has answered gives way to the next. */
    greet() {
      const message = greeting
      greeting = undefined
      if (this.kefu_status !== THERE || !message?.msg) return
      const { msgData } = this.talk
      if (msgData.at(-1)?.role === 'reply') msgData.splice(-2)
      this.talk.add({ ...message, date: shopTime() })
      this.talk.add({ role: 'reply', msg: '', date: shopTime(), isRead: false })
    },
    showTyping() {
      clearTimeout(typing)
      this.isTyping = true
      typing = setTimeout(() => (this.isTyping = false), TYPING_LASTS)
    },
    setStatus(status: unknown) {
      this.kefu_status = Number(status)
      this.absenceText = absences[this.kefu_status] ?? this.absenceText
    },

    // ---- what the shopper says ----

    own(msg: ChatMessage['msg'], chat_type: ChatKind): ChatMessage {
      const { id, merchant_id, merchant_name } = this.to_data
      return {
        msg,
        from_id: userId,
        chat_type,
        to_id: id,
        role: 'consumer',
        merchant_id,
        from_avatar: user?.avatar ?? '',
        from_name: user?.nickname ?? '',
        merchant_name,
        date: shopTime(),
        isRead: false,
      }
    },
    /** False when it could not even be tried. */
    sendMsg<Kind extends ChatKind>(kind: Kind, body: Outgoing[Kind]) {
      const { id, merchant_id } = this.to_data
      if (body === '') return void toast('不能发送空消息')
      if (!id || !merchant_id) return void toast('找不到店铺客服')
      const message = {
        ...this.own(body, kind),
        msg_id: `${Date.now()}_${userId}`,
        random_string: newIdentity(merchant_id, id, userId),
        $sendState: 0 as const,
      }
      written.add(message.random_string)
      this.talk.add(message)
      report({ event: 'service_chat', name: '客服发消息', page: '客服', more: { msg: writeBody(body) } })
      this.post(message)
      events.emit('msgReceiveList', { ...message, msg: writeBody(body), type: 'chat', isRead: true })
      return true
    },
    /** The same message once more: who has it already takes it for the same. */
    re_send(message: ChatMessage) {
      written.add(message.random_string!)
      this.talk.sendAgain(message, shopTime())
      this.post(message)
    },
    post(held: ChatMessage) {
      const { $sendState: _, date: _date, isRead: _isRead, ...message } = held
      const id = message.random_string!
      this.send({ ...message, msg: writeBody(message.msg), type: 'chat' })
      this.keep()
      setTimeout(() => {
        if (!this.talk.isOverdue(id)) return
        this.keep()
        const keyword = JSON.stringify(held)
        report({ event: 'service_chat_fail', name: '客服发消息', page: '客服', keyword })
      }, PATIENCE)
    },
    /** The usual questions need no agent. */
    replyClick({ keyword, reply }: QuickReply) {
      const { id, name, avatar } = this.to_data
      // Tapped twice: its answer is the last thing that was said.
      const before = this.talk.msgData.at(-2)
      if (before?.reply && before.msg === keyword) return
      const question = { ...this.own(keyword, 'text'), reply: true as const }
      const from = {
        role: 'service' as const,
        from_id: id,
        to_id: userId,
        from_name: name,
        from_avatar: avatar,
      }
      this.talk.add(question)
      this.talk.add({ ...question, ...from, msg: reply })
      this.keep()
    },
  }
}
