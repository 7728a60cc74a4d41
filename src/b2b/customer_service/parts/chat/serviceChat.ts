import type { ChatKind, QuickReply } from '@/contract/chat'
import type { Merchant } from '@/contract/merchant'
import { conversation } from '@/domain/chat/conversation'
import {
  createMessageId,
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
import { savedUser, ownerId } from '@/config/session'
import { shared } from '@/config/shared'
import { toast } from '@/kit/ui'

const SEND_TIMEOUT = 3000
/** A chat in which no agent has answered after this many ms counts as unanswered. A later answer is still accepted. */
const GREETING_TIMEOUT = 8000
const TYPING_DURATION = 3000
const PAGE_SIZE = 100
const SHOP_CACHE_DURATION = 48 * 3600 * 1000

const OFFLINE = 0
const ONLINE = 1
const BUSY = 2
const absenceTexts: Record<number, string> = {
  [OFFLINE]: '客服不在线',
  [BUSY]: '当前客服繁忙，消息回复可能较慢，请您谅解',
}

/** Content of a message to send, by its kind. */
interface Outgoing {
  text: string
  image: string
  audio: Voice
  goods: GoodsCard
  order: OrderCard
}

/**
 * The user's chat with one shop: messages of the service socket, the history on the server, and the messages saved on
 * the phone. A page keeps it in its data.
 */
export function serviceChat() {
  const user = savedUser()
  const userId = user?.id ?? 0
  /** IDs of the messages that were sent here. `catchUp` does not repeat any others. */
  const sentIds = new Set<string>()
  let typingTimer: ReturnType<typeof setTimeout>
  let greetingTimer: ReturnType<typeof setTimeout>
  let stopListening: (() => void) | undefined
  let isVisible = true
  let greeting: ChatMessage | undefined
  /**
   * Whether the history has loaded or failed since the agent became known. Before that, a message from an agent who is
   * online is a greeting.
   */
  let hasLoaded = false
  let history: 'loading' | 'loaded' | 'failed' = 'loading'
  /** Number of pages of the history that have loaded. The first one has the newest messages. */
  let loadedPages = 0
  const olderRequest = oneAtATime()

  return {
    user,
    to_data: { id: 0, name: '', avatar: '', merchant_id: '', merchant_name: '' },
    /** Status of the agent; -1 at first. */
    kefu_status: -1,
    isTyping: false,
    absenceText: '',
    talk: conversation(),
    replay_data: [] as QuickReply[],
    /** A socket message has named the agent. Until then, `to_data` may have the agent of an earlier chat. */
    isAgentKnown: false,
    /** No agent had answered after `GREETING_TIMEOUT`. */
    isUnanswered: false,
    /** The history has loaded or failed. */
    isHttp: false,
    /** The shop has no customer service. */
    isClosed: false,
    hasOlder: true,

    open(merchantId: string, merchantName = '') {
      Object.assign(this.to_data, { merchant_id: merchantId, merchant_name: merchantName })
      const savedShop = db.get(`shop_data_${merchantId}`)
      if (savedShop && savedShop.time + SHOP_CACHE_DURATION > Date.now()) this.setShop(savedShop.data)
      this.talk.restore(db.get(`newMsgData${merchantId}_${userId}`) || [])
      // Until an agent answers, messages go to the agent of the last chat, so that the user can write at once.
      const last = this.talk.msgData.findLast(({ role, from_id }) => role === 'service' && from_id)
      if (last)
        Object.assign(this.to_data, { id: last.from_id, name: last.kefu_nickname || last.from_name || '' })
      stopListening = events.on('msgReceiveChat', (frame) => this.handleFrame(frame))
      this.requestGreeting()
      void this.merchant_getdetail()
      void this.chat_replay()
    },
    close() {
      stopListening?.()
      clearTimeout(typingTimer)
      clearTimeout(greetingTimer)
    },
    handleGreetingTimeout() {
      if (this.isAgentKnown) return
      this.isUnanswered = true
      // A lost connection says nothing about the agent. A new greeting is requested once the connection is back.
      if (shared.isServiceOffline) return
      // A status or an absence text that was received meanwhile is more precise.
      if (this.kefu_status < 0) this.kefu_status = OFFLINE
      this.absenceText ||= absenceTexts[OFFLINE]!
    },
    hide() {
      isVisible = false
      // The user may have read messages of this chat.
      events.emit('kx-red-point', {})
    },
    /** Loads the messages that arrived while the page was hidden. */
    show() {
      if (isVisible) return
      isVisible = true
      void this.catchUp()
    },

    requestGreeting() {
      this.send({ from_id: userId, to_id: 0, role: 'consumer', version: '2', type: 'welcome' })
      clearTimeout(greetingTimer)
      greetingTimer = setTimeout(() => this.handleGreetingTimeout(), GREETING_TIMEOUT)
    },
    /**
     * Another user may have signed in while the page was covered. Nothing of this chat may be sent or saved for them.
     */
    isSameUser: () => !userId || ownerId() === userId,
    send(frame: SocketRecord) {
      if (!this.isSameUser()) return
      events.emit('app', { type: 'sendMsg', data: { merchant_id: this.to_data.merchant_id, ...frame } })
    },
    sendRead(more = {}) {
      this.send({ from_id: userId, to_id: this.to_data.id, ...more, role: 'consumer', type: 'read' })
    },
    save() {
      const key = `newMsgData${this.to_data.merchant_id}_${userId}` as const
      if (this.isSameUser()) db.set(key, this.talk.messagesToSave(db.get(key) || []))
    },

    // ---- data from the server ----

    setShop({ logo, name }: Merchant) {
      Object.assign(this.to_data, { avatar: logo, merchant_name: name })
    },
    async merchant_getdetail() {
      const { merchant_id } = this.to_data
      const time = Date.now()
      const reply = await api.merchant_getdetail({ merchant_id })
      if (!reply) return
      this.setShop(reply.data)
      db.set(`shop_data_${merchant_id}`, { time, data: reply.data })
      this.isClosed = !((reply.data.kefu_id ?? 0) > 0)
    },
    async chat_replay() {
      const reply = await api.chat_replay({ merchant_id: this.to_data.merchant_id })
      if (reply) this.replay_data = reply.data
    },
    async chat_history() {
      const chat = { kf_id: this.to_data.id, merchant_id: this.to_data.merchant_id }
      const requestedAt = shopTime()
      history = 'loading'
      const [rows, unread] = await Promise.all([
        api.chat_history_message({ ...chat, page: 1, limit: PAGE_SIZE }),
        api.chat_history({ ...chat, version: 2 }),
      ])
      history = rows ? 'loaded' : 'failed'
      if (rows) {
        this.talk.merge(rows.data)
        if (!loadedPages) this.hasOlder = rows.data.length === PAGE_SIZE
        loadedPages ||= 1
      }
      if (unread) this.talk.markUnread(unread.data, requestedAt)
      this.isHttp = true
      this.addGreeting()
      if (rows && isVisible) this.sendRead()
      this.save()
    },
    /** Called repeatedly while the user scrolls. Ignores further calls until the first one has finished. */
    loadOlder() {
      return olderRequest.run(async () => {
        if (!this.isHttp || !this.hasOlder) return
        if (!loadedPages) return this.chat_history()
        const chat = { kf_id: this.to_data.id, merchant_id: this.to_data.merchant_id }
        const reply = await api.chat_history_message({ ...chat, page: loadedPages + 1, limit: PAGE_SIZE })
        if (!reply) return
        loadedPages++
        this.hasOlder = reply.data.length === PAGE_SIZE
        this.talk.merge(reply.data)
      })
    },
    /** Loads what was missed while the page was hidden or offline, and repeats unconfirmed messages of `sentIds`. */
    async catchUp() {
      if (!this.isAgentKnown) this.requestGreeting()
      if (!this.replay_data.length) void this.chat_replay()
      void this.merchant_getdetail()
      await this.chat_history()
      for (const message of this.talk.unconfirmedMessages())
        if (sentIds.has(message.random_string!)) this.re_send(message)
    },

    // ---- received messages ----

    handleFrame(frame: SocketRecord) {
      if (frame.type === 'chat_send') {
        if (!this.talk.markReceived(String(frame.random_string)) && this.isHttp)
          return void this.chat_history()
        return this.save()
      }
      // Not marked as read while the page is hidden: `show` loads the messages later.
      if (!isVisible) return
      if (frame.type === 'reconnection') return void this.catchUp()
      // The ID of a shop is a text in the address of a page, and a number in a socket message.
      const isOurs = String(frame.merchant_id) === this.to_data.merchant_id
      if (isOurs && frame.from_id && !this.isAgentKnown) void this.setAgent(frame)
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
        return this.save()
      }
      if (isOurs) this.addMessage(frame)
      events.emit('msgReceiveList', { ...frame, isRead: isOurs })
    },
    /** Called only for the first socket message that names the agent. */
    async setAgent(frame: SocketRecord) {
      const name = String(frame.kefu_nickname || frame.from_name || '')
      Object.assign(this.to_data, { id: frame.from_id, name })
      this.isAgentKnown = true
      await this.chat_history()
      hasLoaded = true
    },
    addMessage(frame: SocketRecord) {
      const { chat_type, is_cancel, random_string } = frame as Partial<ChatMessage>
      this.isTyping = false
      const isGreeting = !hasLoaded && frame.kefu_status === ONLINE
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
      else if ((hasLoaded || frame.type === 'chat') && message.msg !== '') this.talk.add(message)
      // All messages then count as read, so the user must have seen the earlier ones, too.
      if (history === 'loaded') this.sendRead({ msg_id: frame.msg_id ?? 0 })
      else if (history === 'failed') void this.chat_history()
      this.save()
    },
    /** Adds the greeting below the history. It replaces an earlier one that no message has followed. */
    addGreeting() {
      const message = greeting
      greeting = undefined
      if (this.kefu_status !== ONLINE || !message?.msg) return
      const { msgData } = this.talk
      if (msgData.at(-1)?.role === 'reply') msgData.splice(-2)
      this.talk.add({ ...message, date: shopTime() })
      this.talk.add({ role: 'reply', msg: '', date: shopTime(), isRead: false })
    },
    showTyping() {
      clearTimeout(typingTimer)
      this.isTyping = true
      typingTimer = setTimeout(() => (this.isTyping = false), TYPING_DURATION)
    },
    setStatus(status: unknown) {
      this.kefu_status = Number(status)
      this.absenceText = absenceTexts[this.kefu_status] ?? this.absenceText
    },

    // ---- messages of the user ----

    createMessage(msg: ChatMessage['msg'], chat_type: ChatKind): ChatMessage {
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
    /** Returns true if the message was added to the chat. It may still turn out that it cannot be sent. */
    sendMsg<Kind extends ChatKind>(kind: Kind, body: Outgoing[Kind]) {
      const { id, merchant_id } = this.to_data
      if (body === '') return void toast('不能发送空消息')
      if (!id || !merchant_id) return void toast('找不到店铺客服')
      const message = {
        ...this.createMessage(body, kind),
        msg_id: `${Date.now()}_${userId}`,
        random_string: createMessageId(merchant_id, id, userId),
        $sendState: 0 as const,
      }
      sentIds.add(message.random_string)
      this.talk.add(message)
      report({ event: 'service_chat', name: '客服发消息', page: '客服', more: { msg: writeBody(body) } })
      this.sendWithTimeout(message)
      events.emit('msgReceiveList', { ...message, msg: writeBody(body), type: 'chat', isRead: true })
      return true
    },
    /** The message keeps its `random_string`, by which the server recognises a copy. */
    re_send(message: ChatMessage) {
      sentIds.add(message.random_string!)
      this.talk.prepareResend(message, shopTime())
      this.sendWithTimeout(message)
    },
    sendWithTimeout(original: ChatMessage) {
      const { $sendState: _, date: _date, isRead: _isRead, ...message } = original
      const id = message.random_string!
      this.send({ ...message, msg: writeBody(message.msg), type: 'chat' })
      this.save()
      setTimeout(() => {
        if (!this.talk.markUnsent(id)) return
        this.save()
        const keyword = JSON.stringify(original)
        report({ event: 'service_chat_fail', name: '客服发消息', page: '客服', keyword })
      }, SEND_TIMEOUT)
    },
    /** Answers a frequent question with its saved reply, without an agent. */
    replyClick({ keyword, reply }: QuickReply) {
      const { id, name, avatar } = this.to_data
      // Does not repeat the last question and its answer, such as after a double tap.
      const before = this.talk.msgData.at(-2)
      if (before?.reply && before.msg === keyword) return
      const question = { ...this.createMessage(keyword, 'text'), reply: true as const }
      const from = {
        role: 'service' as const,
        from_id: id,
        to_id: userId,
        from_name: name,
        from_avatar: avatar,
      }
      this.talk.add(question)
      this.talk.add({ ...question, ...from, msg: reply })
      this.save()
    },
  }
}
