import type { WebSocket } from 'ws'
import { boxes } from './boxes'
import { kindsOf, place, tracksOf, type Tracks } from './fragments'
import { Recording } from './recording'

/** An anchor who is gone for longer, in milliseconds, does not come back to the same live. */
const AWAY = 30_000
/** Who has so many bytes still to take is left out until he has caught up. */
const BACKLOG = 1_500_000
/** Who goes on for longer, in seconds, is seen, but his film ends here. */
const LONGEST_FILM = 2 * 3600
/** No fragment is as long as this: it is none. */
const LONGEST = 8_000_000

export type BroadcastState = 'new' | 'live' | 'lost' | 'ended'

interface Listener {
  /** The anchor has come, is gone, or has ended it. */
  changed?(state: BroadcastState): void
}

/** What an anchor films, on its way to everybody who watches, and into a file. */
export class Broadcast {
  state: BroadcastState = 'new'
  private readonly viewers = new Set<WebSocket>()
  private anchor?: WebSocket
  private timer?: NodeJS.Timeout
  private mime = ''
  /** One run of the anchor's recorder: its name, the bytes of it that have come, and those not yet used. */
  private take = { name: '', bytes: 0, rest: Buffer.alloc(0), tracks: {} as Tracks, shift: 0 }
  /** The beginning of the film, by which all that follows is read. */
  private head?: Buffer
  private first: Tracks = {}
  private film?: Recording
  /** With these two a viewer can begin: each starts with a whole picture. */
  private latest: Buffer[] = []
  /** Where the film ends now, in seconds. */
  private end = 0

  constructor(
    private readonly path: string,
    private readonly listener: Listener = {},
  ) {}

  get watching() {
    return this.viewers.size
  }

  /** The anchor sends the name of a take, then its bytes; each piece is confirmed by how many have come. */
  push(socket: WebSocket) {
    if (this.state === 'ended') return socket.close()
    this.anchor?.terminate()
    this.anchor = socket
    clearTimeout(this.timer)
    socket.on('message', (data: Buffer, isBinary) => {
      // What is still on its way when another phone films, or when the film is closed, has no place in it.
      if (this.anchor !== socket || this.state === 'ended') return
      try {
        if (isBinary) this.takePiece(socket, data)
        else this.takeWord(socket, JSON.parse(String(data)) as Record<string, unknown>)
      } catch {
        socket.terminate()
      }
    })
    socket.on('close', () => {
      if (this.anchor !== socket || this.state === 'ended') return
      this.turn('lost')
      this.timer = setTimeout(() => this.finish(), AWAY).unref()
    })
  }

  private takeWord(socket: WebSocket, { take, mime, end }: Record<string, unknown>) {
    if (end) {
      this.finish()
      return socket.close()
    }
    if (typeof take !== 'string' || typeof mime !== 'string') throw new Error('no take')
    if (take !== this.take.name)
      this.take = { name: take, bytes: 0, rest: Buffer.alloc(0), tracks: {}, shift: this.end }
    this.mime ||= mime
    this.turn('live')
    socket.send(String(this.take.bytes))
  }

  private takePiece(socket: WebSocket, data: Buffer) {
    const { take } = this
    take.bytes += data.length
    take.rest = Buffer.concat([take.rest, data])
    if (take.rest.length > LONGEST) throw new Error('no fragment ends')
    this.cut()
    socket.send(String(take.bytes))
  }

  /** The recorder's pieces end anywhere: up to a `moov` they are the head of a take, up to an `mdat` a fragment. */
  private cut() {
    for (;;) {
      const { rest } = this.take
      const last = [...boxes(rest)].find(({ type }) => type === 'moov' || type === 'mdat')
      if (!last || last.end > rest.length) return
      const part = Buffer.from(rest.subarray(0, last.end))
      this.take.rest = rest.subarray(last.end)
      if (last.type === 'moov') this.takeHead(part)
      else this.takeFragment(part)
    }
  }

  private takeHead(head: Buffer) {
    const tracks = (this.take.tracks = tracksOf(head))
    if (!tracks.vide) throw new Error('no picture')
    if (this.film) {
      const isSame = kindsOf(tracks).every(
        (kind) =>
          tracks[kind]!.rate === this.first[kind]?.rate && tracks[kind]!.codec.equals(this.first[kind].codec),
      )
      if (!isSame) throw new Error('another camera, whose film does not go on from this one')
      return
    }
    this.head = head
    this.first = tracks
    this.film = Recording.begin(this.path, head)
    for (const viewer of this.viewers) viewer.send(head)
  }

  private takeFragment(fragment: Buffer) {
    const runs = place(fragment, this.take.tracks, this.first, this.take.shift)
    const ends = kindsOf(runs).map((kind) => (runs[kind]!.time + runs[kind]!.length) / this.first[kind]!.rate)
    if (!ends.length) return
    this.end = Math.max(...ends)
    if (this.end < LONGEST_FILM) this.film!.add(fragment, runs)
    this.latest = [...this.latest.slice(-1), fragment]
    for (const viewer of this.viewers) if (viewer.bufferedAmount < BACKLOG) viewer.send(fragment)
  }

  watch(socket: WebSocket) {
    this.viewers.add(socket)
    socket.on('close', () => this.viewers.delete(socket))
    this.tell(socket)
    if (this.state === 'ended' || !this.head) return
    for (const part of [this.head, ...this.latest]) socket.send(part)
  }

  private tell(viewer: WebSocket) {
    viewer.send(JSON.stringify({ state: this.state, mime: this.mime }))
  }

  private turn(state: BroadcastState) {
    if (state === this.state) return
    this.state = state
    for (const viewer of this.viewers) this.tell(viewer)
    this.listener.changed?.(state)
  }

  /** Seconds that have been filmed. */
  get length() {
    return this.end
  }

  finish() {
    if (this.state === 'ended') return
    clearTimeout(this.timer)
    try {
      if (this.end) this.film!.finish()
    } catch (error) {
      // As it has grown it can be watched, too.
      console.warn(`A film stays in fragments: ${(error as Error).message}`)
    }
    this.turn('ended')
    this.anchor?.close()
  }
}
