import { dirname } from 'node:path'
import type { WebSocket } from 'ws'
import { FILM_OVER, FILM_TAKEN } from '../../src/contract/codes'
import { fillsDisk } from '../disk'
import { boxes } from './boxes'
import { kindsOf, place, tracksOf, type Tracks } from './fragments'
import { Recording } from './recording'

/** How long a live room waits for an anchor who has lost the connection, in ms. Tunnels of a minute are common. */
const AWAY = 90_000
/**
 * How long the server waits for data before the anchor counts as disconnected, in ms. A phone that has lost its network
 * cannot close the connection.
 */
const SILENT = 10_000
/** A viewer with more unsent bytes than this gets no new fragments until they have caught up. */
const BACKLOG = 1_500_000
/** Maximum length of a recording, in seconds. The live stream can go on, but the rest of it is not saved. */
const LONGEST_FILM = 2 * 3600
/** Limits of a fragment: its size in bytes, and the number of its boxes. Data that exceed them are no film. */
const LONGEST = 8_000_000
const MOST_BOXES = 16
/** Bytes that are needed to read the size of a box, also if it has 64 bits. */
const BOX_HEAD = 16
const LAST_BOXES = ['moov', 'mdat']
const LONGEST_NAME = 200

/**
 * One run of the anchor's recorder: its name, the number of bytes received, and the data that are not processed yet.
 */
const takeOf = (name: string, shift: number) => ({
  name,
  shift,
  bytes: 0,
  rest: [] as Buffer[],
  /** Size of `rest`, and the size that is needed to process more of it. */
  size: 0,
  needed: BOX_HEAD,
  tracks: {} as Tracks,
})

export type BroadcastState = 'new' | 'live' | 'lost' | 'ended'

interface Listener {
  /** Called when the anchor connects, loses the connection or ends the live stream. */
  changed?(state: BroadcastState): void
}

/** Sends the film of an anchor to all viewers, and records it in a file. */
export class Broadcast {
  state: BroadcastState = 'new'
  private readonly viewers = new Set<WebSocket>()
  private anchor?: WebSocket
  private timer?: NodeJS.Timeout
  private mime = ''
  private take = takeOf('', 0)
  /** The beginning of the film, which is needed to play everything after it. */
  private head?: Buffer
  private first: Tracks = {}
  private film?: Recording
  /** The last two fragments, with which a new viewer starts: each begins with a complete picture. */
  private latest: Buffer[] = []
  /** Length of the film so far, in seconds. */
  private end = 0

  constructor(
    private readonly path: string,
    private readonly listener: Listener = {},
  ) {}

  /**
   * Receives the film of an anchor: first a message with the name of a take, then its data. Each piece is confirmed
   * with the total number of bytes received.
   */
  push(socket: WebSocket) {
    if (this.state === 'ended') return socket.close(FILM_OVER)
    socket.on('message', (data: Buffer, isBinary) => {
      if (this.state === 'ended') return
      try {
        if (!isBinary) this.takeWord(socket, JSON.parse(String(data)) as Record<string, unknown>)
        // Data that arrive from one phone after another has taken over are ignored.
        else if (this.anchor === socket) this.takePiece(socket, data)
      } catch {
        socket.terminate()
      }
    })
    socket.on('close', () => {
      // An anchor who has not sent any film yet can take as long as they like.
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
    // Not when the connection opens, because an abandoned one may open after the one that has replaced it.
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

  /**
   * The recorder's pieces can end anywhere. Data up to a `moov` box are the head of a take, data up to an `mdat` box
   * are a fragment.
   */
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
      // A copy, because the fragment is kept longer than the other data.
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
      // The file can also be played in fragments.
      console.warn(`A film stays in fragments: ${(error as Error).message}`)
    }
    this.turn('ended')
    this.anchor?.close(FILM_OVER)
  }
}
