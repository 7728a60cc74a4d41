import { api } from '@/config/api'
import { db } from '@/config/db'
import { knownUser, storedToken } from '@/config/session'
import { isOwnLiveSocket, liveSocketPath } from '@/config/settings'
import { addLine, shortName, type ChatLine } from '@/domain/live/chat'
import { maskNumber } from '@/domain/text'
import { parseJson } from '@/kit/http'
import { openReconnectingSocket, type ReconnectingSocket } from '@/kit/reconnectingSocket'
import { md5 } from '@/kit/md5'
import { toast } from '@/kit/ui'

const BANNER = 3000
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
  /** Of the last line that was said. */
  number?: number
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
  let line: ReconnectingSocket | undefined
  let before = 0
  /** The last line that has come, where the server numbers them: after a gap it goes on from there. */
  let heard: number | undefined
  /** What no connection has taken yet; nor, of a server that confirms it, confirmed or refused. */
  let waiting: ChatLine[] = []
  let confirms = false
  /** The login that this connection knows. */
  let knownAs = ''
  /** Tells his lines from those of other phones. */
  const phone = Math.random().toString(36).slice(2)
  let banner: ReturnType<typeof setTimeout>
  let rest: ReturnType<typeof setTimeout>

  const pack = (record: object) => line!.send(JSON.stringify(record))
  const wireId = ({ id }: ChatLine) => `${phone}-${id}`

  /** Nothing more is expected of it. */
  function settle(said: ChatLine, isUnsent: boolean) {
    said.isUnsent = isUnsent
    waiting = waiting.filter(({ id }) => id !== said.id)
  }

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
    unsentLikes: 0,
    /** Likes of each room that the page went through. */
    likesOf: {} as Record<number, number>,
    get likes(): number {
      return this.likesOf[this.room] ?? 0
    },
    /** Has this user ever liked the room? */
    get isLiked(): boolean {
      return this.unsentLikes > 0 || !!db.get(`live_likes${this.room}`)
    },

    enter(room: number) {
      void this.sendLikes()
      before = this.room
      this.room = room
      this.lines = []
      this.entry = ''
      heard = undefined
      waiting = []
      if (line) this.sendEntry()
      else this.connect()
    },
    leave() {
      void this.sendLikes()
      clearTimeout(banner)
      line?.close()
      line = undefined
    },

    connect() {
      const name = encodeURIComponent(ownName())
      const query = anchored ? `?liveId=${anchored}&username=${name}` : ''
      const events = {
        open: () => {
          before = 0
          knownAs = ''
          this.sendEntry()
          waiting.forEach((said) => this.send(said))
        },
        message: (text: string) => {
          const frame = parseJson(text) as Frame | null | undefined
          // News of the room before may still be on their way. Who came by a link names his room by a text.
          const isOurs = !frame?.liveId || Number(frame.liveId) === this.room
          if (frame?.type && isOurs) this.receive(frame)
        },
        ready: () => this.sendLikes(),
        lost: () => waiting.forEach((said) => (said.isUnsent = true)),
      }
      line = openReconnectingSocket(liveSocketPath + query, events, {
        text: () => JSON.stringify({ type: 'heartbeat', liveId: this.room }),
        answer: /"type":\s*"heartbeat"/,
      })
    },
    sendEntry() {
      introduce()
      const uid = knownUser()?.id
      const username = ownName() || '游客'
      pack({ type: 'entry', username, uid, preLiveId: before, liveId: this.room, heard })
    },
    send(said: ChatLine) {
      introduce()
      const { content } = said
      const uid = knownUser()?.id
      const username = shortName(ownName())
      const id = confirms ? { line: wireId(said) } : {}
      const isSent = pack({ type: 'text', content, uid, liveId: this.room, username, ...id })
      // Nobody will say whether it arrived: sent again, it might be heard twice.
      if (isSent && !confirms) settle(said, false)
    },

    /** Says something in the room. Without a connection it waits for one. */
    say(content: string) {
      this.again(addLine(this.lines, ownName(), content))
    },
    /** What did not get out, or was refused. */
    again(said: ChatLine) {
      settle(said, false)
      waiting.push(said)
      this.send(said)
    },

    receive(frame: Frame) {
      const { type, username = '', content = '', msg } = frame
      heard = frame.number ?? heard
      if (type === 'login') return void (confirms = true)
      // A line of his own: the room has got it, perhaps by the connection before, or will not have it.
      const own = frame.line && this.lines.find((said) => wireId(said) === frame.line)
      if (own) settle(own, type === 'error')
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
        this.likesOf[this.room] = Math.max(this.likes, Number(frame.likes) + this.unsentLikes)
    },
    /** The user's own tap. */
    like() {
      this.unsentLikes++
      this.likesOf[this.room] = this.likes + 1
      clearTimeout(rest)
      if (this.unsentLikes >= MOST_LIKES) void this.sendLikes()
      else rest = setTimeout(() => this.sendLikes(), LIKES_REST)
    },
    async sendLikes() {
      clearTimeout(rest)
      const { room, unsentLikes: likes } = this
      // A room can be liked a moment before it is entered.
      if (!likes || !room) return
      db.set(`live_likes${room}`, true)
      this.unsentLikes = 0
      if ((await api.live_likes({ live_id: room, likes })) || room !== this.room) return
      // The login has ended, and each further try would lead there again.
      if (!storedToken()) return
      // They are told once the line is back, as many as count at a time.
      this.unsentLikes = Math.min(MOST_LIKES, this.unsentLikes + likes)
    },
  }
}
