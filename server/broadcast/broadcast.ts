import { dirname } from 'node:path'
import type { WebSocket } from 'ws'
import { FILM_OVER, FILM_TAKEN } from '../../src/contract/codes'
import { fillsDisk } from '../disk'
import { boxes } from './boxes'
import { kindsOf, place, tracksOf, type Tracks } from './fragments'
import { Recording } from './recording'

/**
 * An anchor who is gone for longer, in milliseconds, does not come back to the same live. Tunnels of a minute are no
 * rarity.
 */
const AWAY = 90_000
/** A phone whose network is gone says no farewell: who sends nothing for so long has lost his line. */
const SILENT = 10_000
/** Who has so many bytes still to take is left out until he has caught up. */
const BACKLOG = 1_500_000
/** Who goes on for longer, in seconds, is seen, but his film ends here. */
const LONGEST_FILM = 2 * 3600
/** No fragment is as long as this, or has so many boxes before its pictures: it is none. */
const LONGEST = 8_000_000
const MOST_BOXES = 16
/** With so many bytes the length of a box is known, however it is told. */
const BOX_HEAD = 16
const LAST_BOXES = ['moov', 'mdat']
const LONGEST_NAME = 200

/** One run of the anchor's recorder: its name, the bytes of it that have come, and those not yet used. */
const takeOf = (name: string, shift: number) => ({
  name,
  shift,
  bytes: 0,
  rest: [] as Buffer[],
  /** Bytes of the rest, and how many of them show more than is known. */
  size: 0,
  needed: BOX_HEAD,
  tracks: {} as Tracks,
})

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
  private take = takeOf('', 0)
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

  /** The anchor sends the name of a take, then its bytes; each piece is confirmed by how many have come. */
  push(socket: WebSocket) {
    if (this.state === 'ended') return socket.close(FILM_OVER)
    socket.on('message', (data: Buffer, isBinary) => {
      if (this.state === 'ended') return
      try {
        if (!isBinary) this.takeWord(socket, JSON.parse(String(data)) as Record<string, unknown>)
        // What is still on its way when another phone films has no place in the film.
        else if (this.anchor === socket) this.takePiece(socket, data)
      } catch {
        socket.terminate()
      }
    })
    socket.on('close', () => {
      // Who has shown nothing yet has not begun, and may do so whenever he likes.
      if (this.anchor !== socket || this.state !== 'live') return
      this.turn('lost')
      this.await(AWAY, () => this.finish())
    })
  }

  private await(ms: number, otherwise: () => void) {
    clearTimeout(this.timer)
    this.timer = setTimeout(otherwise, ms).unref()
  }

  private takeWord(socket: WebSocket, { take, mime, end }: Record<string, unknown>) {
    const isAnchor = this.anchor === socket
    if (end) return void (isAnchor && this.finish())
    if (typeof take !== 'string' || typeof mime !== 'string') throw new Error('no take')
    if (take.length + mime.length > LONGEST_NAME) throw new Error('no name')
    // Not before he speaks: a connection that is given up may still open after the one that has taken its place.
    if (!isAnchor) this.anchor?.close(FILM_TAKEN)
    this.anchor = socket
    this.await(SILENT, () => socket.terminate())
    if (take !== this.take.name) this.take = takeOf(take, this.end)
    this.mime ||= mime
    if (this.end) this.turn('live')
    socket.send(String(this.take.bytes))
  }

  private takePiece(socket: WebSocket, data: Buffer) {
    const { take } = this
    this.await(SILENT, () => socket.terminate())
    take.bytes += data.length
    take.size += data.length
    take.rest.push(data)
    if (take.size >= take.needed) this.cut(Buffer.concat(take.rest))
    socket.send(String(take.bytes))
  }

  /** The recorder's pieces end anywhere: up to a `moov` they are the head of a take, up to an `mdat` a fragment. */
  private cut(data: Buffer) {
    let [from, count, needed] = [0, 0, BOX_HEAD]
    const keepRest = () => {
      const rest = data.subarray(from)
      Object.assign(this.take, { rest: [rest], size: rest.length, needed: needed - from })
    }
    for (const { type, end } of boxes(data)) {
      const isLast = LAST_BOXES.includes(type)
      needed = isLast ? end : end + BOX_HEAD
      if (++count > MOST_BOXES) throw new Error('no fragment ends')
      if (!isLast || end > data.length) continue
      // A copy: it is kept while the rest goes.
      const part = Buffer.from(data.subarray(from, end))
      ;[from, count, needed] = [end, 0, end + BOX_HEAD]
      keepRest()
      if (type === 'moov') this.takeHead(part)
      else this.takeFragment(part)
    }
    if (needed <= data.length || needed - from > LONGEST) throw new Error('no fragment ends')
    keepRest()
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
    const isLong = this.end >= LONGEST_FILM || this.film!.isFull
    if (!isLong && !fillsDisk(dirname(this.path), fragment.length)) this.film!.add(fragment, runs)
    this.turn('live')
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
      else this.film?.close()
    } catch (error) {
      // As it has grown it can be watched, too.
      console.warn(`A film stays in fragments: ${(error as Error).message}`)
    }
    this.turn('ended')
    this.anchor?.close(FILM_OVER)
  }
}
