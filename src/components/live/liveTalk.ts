import { api } from '@/config/api'
import { db } from '@/config/db'
import { knownUser, storedToken } from '@/config/session'
import { isOwnLiveSocket, liveSocketPath } from '@/config/settings'
import { addLine, shortName, type ChatLine } from '@/domain/live/chat'
import { maskNumber } from '@/domain/text'
import { parseJson } from '@/kit/http'
import { md5 } from '@/kit/md5'
import { openSocket, type Socket } from '@/kit/socket'
import { onNetworkBack } from '@/kit/system'
import { toast } from '@/kit/ui'

const BEAT = 30_000
const BANNER = 3000
/** What has not got out by then is marked as not sent. */
const PATIENCE = 10_000
const FIRST_RETRY = 1000
const LAST_RETRY = 30_000
/** Taps on the heart go to the server together, so long after the last; or when there are so many. */
const LIKES_REST = 5000
const MOST_LIKES = 100

interface Frame {
  type: string
  username?: string
  content?: string
  online?: number
  likes?: number
  /** Our own backend tells more: which room this is about, which line of the user it has got, and why it refuses one. */
  liveId?: number | string
  line?: string
  msg?: string
}

interface Said {
  line: ChatLine
  content: string
  timer: ReturnType<typeof setTimeout>
}

/** How the user is called in live rooms. */
function ownName() {
  const user = knownUser()
  return String(user?.nickname || user?.username || maskNumber(user?.mobile ?? ''))
}

/**
 * What is said and counted in a live room, for viewers and anchors. A page keeps it in its data, draws it, and calls
 * `leave` when it closes. One connection serves all rooms that the page goes through. `anchored`: the room of a person
 * who films there, whose connection names it.
 */
export function liveTalk(anchored?: number) {
  let socket: Socket | undefined
  let isOpen = false
  let before = 0
  let retries = 0
  /** Lines that have no connection yet, or that a server which confirms them has not confirmed. */
  let waiting: Said[] = []
  let confirms = false
  /** The login that this connection knows. */
  let knownAs = ''
  /** Tells his lines from those of other phones. */
  const phone = Math.random().toString(36).slice(2)
  let beat: ReturnType<typeof setInterval>
  let retry: ReturnType<typeof setTimeout>
  let banner: ReturnType<typeof setTimeout>
  let rest: ReturnType<typeof setTimeout>
  let stopListening: (() => void) | undefined

  const pack = (record: object) => socket!.send(JSON.stringify(record))

  function drop() {
    clearInterval(beat)
    clearTimeout(retry)
    socket?.close()
    socket = undefined
    isOpen = false
  }

  /** Nothing more is expected of these. */
  function settle(isOver: (said: Said) => boolean) {
    for (const said of waiting) if (isOver(said)) clearTimeout(said.timer)
    waiting = waiting.filter((said) => !isOver(said))
  }

  const wireId = ({ id }: ChatLine) => `${phone}-${id}`

  /** Our own backend learns from this who speaks. It gets a digest, by which nobody can sign in. */
  function introduce() {
    const token = storedToken()
    // Right after a login the user himself is still on his way.
    if (!isOwnLiveSocket || token === knownAs || (token && !knownUser())) return
    knownAs = token
    pack({ type: 'login', uid: knownUser()?.id, proof: md5(token) })
  }

  return {
    room: 0,
    lines: [] as ChatLine[],
    /** Who came in a moment ago. */
    entry: '',
    online: 0,
    /** The user's own taps on the heart that the server has not been told of. */
    untold: 0,
    /** Likes of each room that the page went through. */
    likesOf: {} as Record<number, number>,
    get likes(): number {
      return this.likesOf[this.room] ?? 0
    },
    /** Has this user ever liked the room? */
    get isLiked(): boolean {
      return this.untold > 0 || !!db.get(`live_likes${this.room}`)
    },

    enter(room: number) {
      this.tellLikes()
      before = this.room
      this.room = room
      this.lines = []
      this.entry = ''
      settle(() => true)
      stopListening ??= onNetworkBack(() => this.connect())
      if (isOpen) this.sendEntry()
      else if (!socket) this.connect()
    },
    leave() {
      this.tellLikes()
      drop()
      clearTimeout(banner)
      settle(() => true)
      stopListening?.()
      stopListening = undefined
    },

    connect() {
      drop()
      before = 0
      knownAs = ''
      const name = encodeURIComponent(ownName())
      const query = anchored ? `?liveId=${anchored}&username=${name}` : ''
      socket = openSocket(liveSocketPath + query, {
        open: () => {
          isOpen = true
          retries = 0
          this.sendEntry()
          beat = setInterval(() => pack({ type: 'heartbeat', liveId: this.room }), BEAT)
          waiting.forEach((said) => this.send(said))
        },
        message: (text) => {
          const frame = parseJson(text) as Frame | null | undefined
          // News of the room before may still be on their way. Who came by a link names his room by a text.
          const isOurs = !frame?.liveId || Number(frame.liveId) === this.room
          if (frame?.type && isOurs) this.receive(frame)
        },
        lost: () => {
          drop()
          retry = setTimeout(() => this.connect(), Math.min(LAST_RETRY, FIRST_RETRY * 2 ** retries++))
        },
      })
    },
    sendEntry() {
      introduce()
      const uid = knownUser()?.id
      pack({ type: 'entry', username: ownName() || '游客', uid, preLiveId: before, liveId: this.room })
    },
    send(said: Said) {
      introduce()
      const { line, content } = said
      const uid = knownUser()?.id
      const username = shortName(ownName())
      const id = confirms ? { line: wireId(line) } : {}
      pack({ type: 'text', content, uid, liveId: this.room, username, ...id })
      // Nobody will say whether it arrived: sent again, it might be heard twice.
      if (!confirms) settle((one) => one === said)
    },

    /** Says something in the room. Without a connection it waits for one, though not for long. */
    say(content: string) {
      const line = addLine(this.lines, ownName(), content)
      const timer = setTimeout(() => {
        settle((one) => one.line === line)
        line.isUnsent = true
        // It may be dead without knowing it.
        if (isOpen) this.connect()
      }, PATIENCE)
      const said = { line, content, timer }
      waiting.push(said)
      if (isOpen) this.send(said)
      else if (!socket) this.connect()
    },

    receive(frame: Frame) {
      const { type, username = '', content = '', msg } = frame
      if (type === 'login') return void (confirms = true)
      // A line of his own: the room has got it, perhaps by the connection before, or will not have it.
      const own = frame.line && this.lines.find((line) => wireId(line) === frame.line)
      if (own) {
        settle(({ line }) => line === own)
        own.isUnsent = type === 'error'
      }
      if (type === 'error') return void (msg && toast(msg))
      if (type === 'entry') {
        this.entry = username
        clearTimeout(banner)
        banner = setTimeout(() => (this.entry = ''), BANNER)
      }
      if (type === 'text' && !own) addLine(this.lines, username, content)
      if (frame.online !== undefined) this.online = Number(frame.online)
      // A tap never seems undone by a total that does not know of it yet.
      if (frame.likes !== undefined)
        this.likesOf[this.room] = Math.max(this.likes, Number(frame.likes) + this.untold)
    },
    /** The user's own tap. */
    like() {
      this.untold++
      this.likesOf[this.room] = this.likes + 1
      clearTimeout(rest)
      if (this.untold >= MOST_LIKES) this.tellLikes()
      else rest = setTimeout(() => this.tellLikes(), LIKES_REST)
    },
    tellLikes() {
      clearTimeout(rest)
      // A room can be liked a moment before it is entered.
      if (!this.untold || !this.room) return
      db.set(`live_likes${this.room}`, true)
      void api.live_likes({ live_id: this.room, likes: this.untold })
      this.untold = 0
    },
  }
}
