import type { ChatRow } from '@/contract/chat'
import { dateStrToTimestamp } from '../time'
import { isSame, readBody, type ChatMessage } from './message'

/** So many messages outlast the page; the server has the others. */
const KEPT = 200

const isOnItsWay = ({ $sendState }: ChatMessage) => $sendState === 0 || $sendState === -1

/**
 * What a shopper and an agent have said, oldest first, whichever way and however often each message arrives. It knows
 * the messages by their identity, and nothing of sockets or storage.
 */
export function conversation() {
  /** What the agent has not read, as far as the server has told. */
  let unread = new Set<string>()

  return {
    msgData: [] as ChatMessage[],

    /** Takes up what the phone has kept. What was on its way then may have got lost with the page. */
    restore(kept: ChatMessage[]) {
      this.msgData = kept.map((one) => (one.$sendState === 0 ? { ...one, $sendState: -1 } : one))
    },
    /** The end of it, to be kept in place of `kept`: what another window has not got out yet stays in there. */
    tail(kept: ChatMessage[]) {
      const others = kept.filter((one) => isOnItsWay(one) && !this.find(one))
      return [...others, ...this.msgData].sort((one, other) => one.date - other.date).slice(-KEPT)
    },
    find(message: Partial<ChatMessage>) {
      return this.msgData.findLast((one) => isSame(one, message))
    },

    /** Adds what comes in now. Of a message that is there already only its withdrawal counts. False for such a one. */
    add(message: ChatMessage) {
      const held = this.find(message)
      if (held) {
        held.is_cancel = message.is_cancel
        return false
      }
      // However the clocks go, what comes later stands below.
      const date = Math.max(message.date, this.msgData.at(-1)?.date ?? 0)
      this.msgData.push({ ...message, date })
      return true
    },

    /** Puts in what the server knows and the phone does not. Its rows tell the order, for clocks may differ. */
    merge(rows: ChatRow[]) {
      const isNewestFirst = rows.length > 1 && rows[0]!.ctime > rows.at(-1)!.ctime
      let at = 0
      for (const row of isNewestFirst ? rows.toReversed() : rows) {
        const date = dateStrToTimestamp(row.ctime)
        const isRead = !unread.has(row.random_string)
        const message = { ...row, msg: readBody(row.chat_type, row.msg), date, isRead }
        const held = this.find(message)
        if (held) {
          if (row.is_cancel) held.is_cancel = row.is_cancel
          // Its receipt got lost.
          if (isOnItsWay(held)) held.$sendState = 1
          at = Math.max(at, this.msgData.indexOf(held) + 1)
          continue
        }
        message.date = Math.max(date, this.msgData[at - 1]?.date ?? 0)
        while (at < this.msgData.length && this.msgData[at]!.date < message.date) at++
        this.msgData.splice(at++, 0, message)
      }
    },

    /** Takes over which messages the agent has not read, as the server knew it at `asked`. */
    markUnread(rows: { random_string: string }[], asked: number) {
      unread = new Set(rows.map((one) => one.random_string))
      for (const message of this.msgData) {
        if (unread.has(message.random_string ?? '')) message.isRead = false
        else if (!unread.size && message.date <= asked && !isOnItsWay(message)) message.isRead = true
      }
    },
    /** The agent has read what is new: back to the last of the shopper's messages that he had read before. */
    markRead() {
      unread.clear()
      for (const message of this.msgData.toReversed()) {
        if (message.role !== 'consumer') continue
        if (message.isRead) break
        if (!isOnItsWay(message)) message.isRead = true
      }
    },

    /** False for a message that was written in another window. */
    received(id: string) {
      const message = this.find({ random_string: id })
      if (message) message.$sendState = 1
      return Boolean(message)
    },
    /** No receipt came in time. Whether it was still missing. */
    isOverdue(id: string) {
      const message = this.find({ random_string: id })
      if (message?.$sendState !== 0) return false
      message.$sendState = -1
      return true
    },
    /** It goes out once more, and stands where the agent will find it: at the end. */
    sendAgain(message: ChatMessage, now: number) {
      const at = this.msgData.findIndex((one) => isSame(one, message))
      const [again] = this.msgData.splice(at, 1)
      this.msgData.push({ ...again!, $sendState: 0, date: Math.max(now, this.msgData.at(-1)?.date ?? 0) })
    },
    /** Those without a receipt. */
    open() {
      return this.msgData.filter(isOnItsWay)
    },
  }
}
