import { knownUser, storedToken } from '@/config/session'
import { liveSocketPath } from '@/config/settings'
import { addLine, type ChatLine } from '@/domain/live/chat'
import { parseJson } from '@/kit/http'
import { openSocket, type Socket } from '@/kit/socket'
import { onNetworkBack } from '@/kit/system'
import { toast } from '@/kit/ui'

const BEAT = 30_000
const BANNER = 3000
/** Who has heard nothing from the room by then is told that his line did not get out. */
const PATIENCE = 10_000
const FIRST_RETRY = 1000
const LAST_RETRY = 30_000

interface Frame {
  type: string
  liveId?: number
  username?: string
  content?: string
  msg?: string
  online?: number
  likes?: number
}

type RoomId = number | string

interface Said {
  line: ChatLine
  content: string
  isSent: boolean
  timer: ReturnType<typeof setTimeout>
}

/** How the user is called in live rooms. */
export function ownName() {
  const user = knownUser()
  return String(user?.nickname || user?.username || user?.mobile || '')
}

interface Options {
  /** What an anchor's connection tells of itself. */
  query?: Record<string, string>
  /** The room has gone off the air. */
  ended?: () => void
}

/**
 * What is said and counted in a live room, for viewers and anchors. A page keeps it in its data, draws it, and calls
 * `leave` when it closes. One connection serves all rooms that the page goes through.
 */
export function liveTalk({ query, ended }: Options = {}) {
  let socket: Socket | undefined
  let isOpen = false
  let before: RoomId = 0
  let retries = 0
  /** Lines that the room has not answered yet. */
  let waiting: Said[] = []
  let beat: ReturnType<typeof setInterval>
  let retry: ReturnType<typeof setTimeout>
  let banner: ReturnType<typeof setTimeout>
  let stopListening: (() => void) | undefined

  const pack = (record: object) => socket!.send(JSON.stringify(record))

  function drop() {
    clearInterval(beat)
    clearTimeout(retry)
    socket?.close()
    socket = undefined
    isOpen = false
    for (const said of waiting) said.isSent = false
  }

  /** Nothing more is expected of these. */
  function settle(isOver: (said: Said) => boolean) {
    for (const said of waiting) if (isOver(said)) clearTimeout(said.timer)
    waiting = waiting.filter((said) => !isOver(said))
  }

  return {
    room: 0 as RoomId,
    lines: [] as ChatLine[],
    /** Who came in a moment ago. */
    entry: '',
    online: 0,
    /** The user's own taps on the heart that the server has not been told of: whoever tells it takes them away. */
    untold: 0,
    /** Likes of each room that the page went through. */
    likesOf: {} as Record<RoomId, number>,
    get likes(): number {
      return this.likesOf[this.room] ?? 0
    },

    enter(room: RoomId) {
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
      drop()
      clearTimeout(banner)
      settle(() => true)
      stopListening?.()
      stopListening = undefined
    },

    connect() {
      drop()
      before = 0
      socket = openSocket(query ? `${liveSocketPath}?${new URLSearchParams(query)}` : liveSocketPath, {
        open: () => {
          isOpen = true
          retries = 0
          this.sendEntry()
          beat = setInterval(() => pack({ type: 'heartbeat', liveId: this.room }), BEAT)
          waiting.forEach((said) => this.send(said))
        },
        message: (text) => {
          const frame = parseJson(text) as Frame | null | undefined
          // News of the room before may still be on their way.
          const isOurs = !frame?.liveId || String(frame.liveId) === String(this.room)
          if (frame?.type && isOurs) this.receive(frame)
        },
        lost: () => {
          drop()
          retry = setTimeout(() => this.connect(), Math.min(LAST_RETRY, FIRST_RETRY * 2 ** retries++))
        },
      })
    },
    sendEntry() {
      const uid = knownUser()?.id
      const token = storedToken() || undefined
      pack({ type: 'entry', username: ownName() || '游客', uid, preLiveId: before, liveId: this.room, token })
    },
    send(said: Said) {
      const { content } = said
      said.isSent = true
      const uid = knownUser()?.id
      pack({ type: 'text', content, uid, liveId: this.room, username: ownName(), token: storedToken() })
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
      const said = { line, content, isSent: false, timer }
      waiting.push(said)
      if (isOpen) this.send(said)
      else if (!socket) this.connect()
    },

    receive(frame: Frame) {
      const { type, username = '', content = '', msg } = frame
      settle(({ isSent }) => isSent)
      if (type === 'msg') return ended?.()
      if (type === 'error') {
        const refused = this.lines.findLast((line) => content && line.content === content)
        if (refused) refused.isUnsent = true
        return void (msg && toast(msg))
      }
      if (type === 'entry') {
        this.entry = username
        clearTimeout(banner)
        banner = setTimeout(() => (this.entry = ''), BANNER)
      }
      // What was given up for lost may get out after all, by the connection before.
      const late = this.lines.find(
        (line) => line.isUnsent && username === ownName() && line.content === content,
      )
      if (type === 'text' && late) late.isUnsent = false
      else if (type === 'text') addLine(this.lines, username, content)
      if (frame.online !== undefined) this.online = frame.online
      // A tap never seems undone by a total that does not know of it yet.
      if (frame.likes !== undefined)
        this.likesOf[this.room] = Math.max(this.likes, Number(frame.likes) + this.untold)
    },
    /** The user's own tap. */
    like() {
      this.untold++
      this.likesOf[this.room] = this.likes + 1
    },
  }
}
