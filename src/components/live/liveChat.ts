import { api } from '@/config/api'
import { db } from '@/config/db'
import { savedUser, storedToken } from '@/config/session'
import { isOwnLiveSocket, liveSocketPath } from '@/config/settings'
import { addLine, shortName, type ChatLine } from '@/domain/live/chat'
import { maskNumber, publicName } from '@/domain/text'
import { parseJson } from '@/kit/http'
import { openReconnectingSocket, type ReconnectingSocket } from '@/kit/reconnectingSocket'
import { md5 } from '@/kit/md5'
import { toast } from '@/kit/ui'

const ENTRY_DURATION = 3000
/** Delay in ms, so that several likes are sent in one request. MAX_LIKES likes are not delayed. */
const LIKES_DELAY = 5000
const MAX_LIKES = 100

interface Frame {
  type: string
  username?: string
  content?: string
  online?: number
  likes?: number
  // The following fields are sent only by our own server.
  liveId?: number | string
  /** Id that the sender gave the message. */
  line?: string
  /** Reason of a refusal. */
  msg?: string
  /** Number of this text, or of the last text before this message. */
  number?: number
}

function ownName() {
  const user = savedUser()
  return publicName(String(user?.nickname || user?.username || maskNumber(user?.mobile ?? '')))
}

/**
 * Chat and counters of a live room, for viewers and anchors. Kept in the data of a component, which calls `leave` when
 * it closes. One socket is used for all rooms that it shows. `ownRoom`: id of the user's personal room, which the
 * socket needs in its address.
 */
export function liveChat(ownRoom?: number) {
  let socket: ReconnectingSocket | undefined
  let previousRoom = 0
  /** The last `number` from the server, if any. It tells the server after a lost connection which texts are missing. */
  let lastNumber: number | undefined
  /** Messages that may not have arrived. They are sent on the next connection. */
  let unconfirmed: ChatLine[] = []
  let hasConfirmations = false
  /** The token whose digest was sent on this connection. */
  let sentToken = ''
  /** Distinguishes messages of this phone from those of others. */
  const phoneId = Math.random().toString(36).slice(2)
  let entryTimer: ReturnType<typeof setTimeout>
  let likesTimer: ReturnType<typeof setTimeout>

  const sendRecord = (record: object) => socket!.send(JSON.stringify(record))
  const messageId = ({ id }: ChatLine) => `${phoneId}-${id}`

  function stopWaiting(message: ChatLine, isUnsent: boolean) {
    message.isUnsent = isUnsent
    unconfirmed = unconfirmed.filter(({ id }) => id !== message.id)
  }

  /** Tells our own server who the user is. It gets a digest of the token, which cannot be used to sign in. */
  function sendLogin() {
    const token = storedToken()
    // Right after a login, the user data may still be loading.
    if (!isOwnLiveSocket || token === sentToken || (token && !savedUser())) return
    sentToken = token
    sendRecord({ type: 'login', uid: savedUser()?.id, proof: md5(token) })
  }

  return {
    room: 0,
    lines: [] as ChatLine[],
    /** The last user who came in; cleared after a moment. */
    entry: '',
    online: 0,
    /** Likes of the user that still have to be sent. */
    unsentLikes: 0,
    /** Number of likes, by room id. */
    likesOf: {} as Record<number, number>,
    get likes(): number {
      return this.likesOf[this.room] ?? 0
    },
    /** Whether the user has liked the room, as far as this phone knows. */
    get isLiked(): boolean {
      return this.unsentLikes > 0 || !!db.get(`live_likes${this.room}`)
    },

    enter(room: number) {
      void this.sendLikes()
      previousRoom = this.room
      this.room = room
      this.lines = []
      this.entry = ''
      lastNumber = undefined
      unconfirmed = []
      if (socket) this.sendEntry()
      else this.connect()
    },
    leave() {
      void this.sendLikes()
      clearTimeout(entryTimer)
      socket?.close()
      socket = undefined
    },

    connect() {
      const name = encodeURIComponent(ownName())
      const query = ownRoom ? `?liveId=${ownRoom}&username=${name}` : ''
      const events = {
        open: () => {
          previousRoom = 0
          sentToken = ''
          this.sendEntry()
          unconfirmed.forEach((message) => this.send(message))
        },
        message: (text: string) => {
          const frame = parseJson(text) as Frame | null | undefined
          // The server may still send messages of the previous room.
          const isOurs = !frame?.liveId || Number(frame.liveId) === this.room
          if (frame?.type && isOurs) this.handleFrame(frame)
        },
        ready: () => this.sendLikes(),
        lost: () => unconfirmed.forEach((message) => (message.isUnsent = true)),
      }
      socket = openReconnectingSocket(liveSocketPath + query, events, {
        text: () => JSON.stringify({ type: 'heartbeat', liveId: this.room }),
        replyPattern: /"type":\s*"heartbeat"/,
      })
    },
    sendEntry() {
      sendLogin()
      const uid = savedUser()?.id
      const username = ownName() || '游客'
      sendRecord({
        type: 'entry',
        username,
        uid,
        preLiveId: previousRoom,
        liveId: this.room,
        heard: lastNumber,
      })
    },
    send(message: ChatLine) {
      sendLogin()
      const { content } = message
      const uid = savedUser()?.id
      const username = shortName(ownName())
      const id = hasConfirmations ? { line: messageId(message) } : {}
      const isSent = sendRecord({ type: 'text', content, uid, liveId: this.room, username, ...id })
      // Without confirmations, nobody can tell whether the message arrived; sent again, it might appear twice.
      if (isSent && !hasConfirmations) stopWaiting(message, false)
    },

    /** Sends a message to the room. Without a connection, it waits for one while the user stays in the room. */
    say(content: string) {
      this.sendAgain(addLine(this.lines, ownName(), content))
    },
    sendAgain(message: ChatLine) {
      stopWaiting(message, false)
      unconfirmed.push(message)
      this.send(message)
    },

    handleFrame(frame: Frame) {
      const { type, username = '', content = '', msg } = frame
      lastNumber = frame.number ?? lastNumber
      if (type === 'login') return void (hasConfirmations = true)
      // A message of this phone: the room has received it, perhaps on an earlier connection, or the server has refused
      // it.
      const own = frame.line && this.lines.find((message) => messageId(message) === frame.line)
      if (own) stopWaiting(own, type === 'error')
      if (type === 'error') return void (msg && toast(msg))
      if (type === 'entry') {
        this.entry = username
        clearTimeout(entryTimer)
        entryTimer = setTimeout(() => (this.entry = ''), ENTRY_DURATION)
      }
      if (type === 'text' && !own) addLine(this.lines, username, content)
      if (frame.online !== undefined) this.online = Number(frame.online)
      // The total may not include the latest likes yet; the number must not go down after a tap.
      if (frame.likes !== undefined)
        this.likesOf[this.room] = Math.max(this.likes, Number(frame.likes) + this.unsentLikes)
    },
    like() {
      this.unsentLikes++
      this.likesOf[this.room] = this.likes + 1
      clearTimeout(likesTimer)
      if (this.unsentLikes >= MAX_LIKES) void this.sendLikes()
      else likesTimer = setTimeout(() => this.sendLikes(), LIKES_DELAY)
    },
    async sendLikes() {
      clearTimeout(likesTimer)
      const { room, unsentLikes: likes } = this
      // Likes without a room are kept until one is entered.
      if (!likes || !room) return
      db.set(`live_likes${room}`, true)
      this.unsentLikes = 0
      if ((await api.live_likes({ live_id: room, likes })) || room !== this.room) return
      // Without a login, another request could open the login page again.
      if (!storedToken()) return
      // Kept for the next request, at most MAX_LIKES of them.
      this.unsentLikes = Math.min(MAX_LIKES, this.unsentLikes + likes)
    },
  }
}
