import type { ChatRow } from '@/contract/chat'
import { dateStrToTimestamp } from '../time'
import { isSame, readBody, type ChatMessage } from './message'

/** The server has the older messages that were sent. */
const MAX_SAVED_MESSAGES = 200

const isUnconfirmed = ({ $sendState }: ChatMessage) => $sendState === 0 || $sendState === -1

/**
 * Messages of a user's chat with a shop, oldest first. A message that arrives more than once is added only once.
 * Independent of socket and storage.
 */
export function conversation() {
  /** Messages that the agent has not read, as last reported by the server. */
  let unreadIds = new Set<string>()

  return {
    msgData: [] as ChatMessage[],

    /**
     * Restores the saved messages. Those that were being sent may have been lost with the page, so they count as
     * unsent.
     */
    restore(saved: ChatMessage[]) {
      this.msgData = saved.map((one) => (one.$sendState === 0 ? { ...one, $sendState: -1 } : one))
    },
    /** The newest of these messages and of the unconfirmed ones in `saved`, to be saved in its place. */
    messagesToSave(saved: ChatMessage[]) {
      const others = saved.filter((one) => isUnconfirmed(one) && !this.find(one))
      return [...others, ...this.msgData]
        .sort((one, other) => one.date - other.date)
        .slice(-MAX_SAVED_MESSAGES)
    },
    find(message: Partial<ChatMessage>) {
      return this.msgData.findLast((one) => isSame(one, message))
    },

    /** Returns false if the message was there already; then only `is_cancel` is updated. */
    add(message: ChatMessage) {
      const existing = this.find(message)
      if (existing) {
        existing.is_cancel = message.is_cancel
        return false
      }
      // A message that arrives later is shown further down, even if the clocks differ.
      const date = Math.max(message.date, this.msgData.at(-1)?.date ?? 0)
      this.msgData.push({ ...message, date })
      return true
    },

    /** Inserts the messages that only the server has. The order of the rows decides, because the clocks may differ. */
    merge(rows: ChatRow[]) {
      const isNewestFirst = rows.length > 1 && rows[0]!.ctime > rows.at(-1)!.ctime
      let at = 0
      for (const row of isNewestFirst ? rows.toReversed() : rows) {
        const date = dateStrToTimestamp(row.ctime)
        const isRead = !unreadIds.has(row.random_string)
        const message = { ...row, msg: readBody(row.chat_type, row.msg), date, isRead }
        const existing = this.find(message)
        if (existing) {
          if (row.is_cancel) existing.is_cancel = row.is_cancel
          // The server has the message: only its receipt is missing.
          if (isUnconfirmed(existing)) existing.$sendState = 1
          at = Math.max(at, this.msgData.indexOf(existing) + 1)
          continue
        }
        message.date = Math.max(date, this.msgData[at - 1]?.date ?? 0)
        while (at < this.msgData.length && this.msgData[at]!.date < message.date) at++
        this.msgData.splice(at++, 0, message)
      }
    },

    /**
     * Marks messages as unread by the agent or, if `rows` is empty, all earlier ones as read, except unconfirmed ones.
     * `requestedAt`: time of the request; the reply says nothing about later messages.
     */
    markUnread(rows: { random_string: string }[], requestedAt: number) {
      unreadIds = new Set(rows.map((one) => one.random_string))
      for (const message of this.msgData) {
        if (unreadIds.has(message.random_string ?? '')) message.isRead = false
        else if (!unreadIds.size && message.date <= requestedAt && !isUnconfirmed(message))
          message.isRead = true
      }
    },
    /**
     * Marks the user's messages, except unconfirmed ones, as read by the agent: from the newest back to one that was
     * already read.
     */
    markRead() {
      unreadIds.clear()
      for (const message of this.msgData.toReversed()) {
        if (message.role !== 'consumer') continue
        if (message.isRead) break
        if (!isUnconfirmed(message)) message.isRead = true
      }
    },

    /** Marks a message as received by the server. Returns false if it is not in this conversation. */
    markReceived(id: string) {
      const message = this.find({ random_string: id })
      if (message) message.$sendState = 1
      return Boolean(message)
    },
    /** Marks a message as unsent if it is still being sent. Returns whether it was. */
    markUnsent(id: string) {
      const message = this.find({ random_string: id })
      if (message?.$sendState !== 0) return false
      message.$sendState = -1
      return true
    },
    /** Marks a message as being sent again and moves it to the end. */
    prepareResend(message: ChatMessage, now: number) {
      const at = this.msgData.findIndex((one) => isSame(one, message))
      const [again] = this.msgData.splice(at, 1)
      this.msgData.push({ ...again!, $sendState: 0, date: Math.max(now, this.msgData.at(-1)?.date ?? 0) })
    },
    unconfirmedMessages() {
      return this.msgData.filter(isUnconfirmed)
    },
  }
}
