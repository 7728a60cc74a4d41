import { dirname } from 'node:path'
import type { WebSocket } from 'ws'
import { LIVE_ENDED, LIVE_TAKEN_OVER } from '../../src/contract/codes'
import { wouldFillDisk } from '../disk'
import { HOUR } from '../time'
import { boxes } from './boxes'
import { kindsOf, moveToTimeline, tracksOf, type Tracks } from './fragments'
import { Recording } from './recording'

/** How long a live stream waits for an anchor who has lost the connection, in ms. Tunnels of a minute are common. */
const RECONNECT_TIMEOUT = 90_000
/**
 * How long the server waits for data before the anchor counts as disconnected, in ms. A phone that has lost its network
 * cannot close the connection.
 */
const SILENCE_TIMEOUT = 10_000
/** A viewer with more unsent bytes than this gets no new fragments until they have caught up. */
const MAX_UNSENT = 1_500_000
/** Maximum length of a recording, in seconds. The live stream can go on, but the rest of it is not saved. */
const MAX_RECORDING_TIME = 2 * HOUR
/** Limits of a fragment: its size in bytes, and the number of its boxes. Data that exceed them are no film. */
const MAX_FRAGMENT_SIZE = 8_000_000
const MAX_BOXES = 16
/** Bytes that are needed to read the size of a box, also if it has 64 bits. */
const BOX_HEADER_SIZE = 16
const LAST_BOXES = ['moov', 'mdat']
const MAX_NAME_LENGTH = 200

/**
 * One run of the anchor's recorder: its name, its beginning in the film in seconds (`shift`), the number of bytes
 * received, and the data that are not processed yet.
 */
const createTake = (name: string, shift: number) => ({
  name,
  shift,
  bytes: 0,
  rest: [] as Buffer[],
  /** Size of `rest`, and the size that is needed to process more of it. */
  size: 0,
  needed: BOX_HEADER_SIZE,
  tracks: {} as Tracks,
})

export type LiveStreamState = 'new' | 'live' | 'lost' | 'ended'

interface Listener {
  onStateChange?(state: LiveStreamState): void
}

/** Sends the film of an anchor to the viewers, and records it in a file. */
export class LiveStream {
  state: LiveStreamState = 'new'
  private readonly viewers = new Set<WebSocket>()
  private anchor?: WebSocket
  private timer?: NodeJS.Timeout
  private mime = ''
  private take = createTake('', 0)
  /** The beginning of the film, which is needed to play everything after it. */
  private head?: Buffer
  private firstTracks: Tracks = {}
  private film?: Recording
  /** The last two fragments, with which a new viewer starts: each begins with a complete picture. */
  private latest: Buffer[] = []
  /** Length of the film so far, in seconds. */
  private filmEnd = 0

  constructor(
    private readonly path: string,
    private readonly listener: Listener = {},
  ) {}

  /**
   * Receives the film of an anchor: first a message with the name of a take, then its data. Each piece is confirmed
   * with the number of bytes of this take that have arrived.
   */
  receive(socket: WebSocket) {
    if (this.state === 'ended') return socket.close(LIVE_ENDED)
    socket.on('message', (data: Buffer, isBinary) => {
      if (this.state === 'ended') return
      try {
        if (!isBinary) this.handleMessage(socket, JSON.parse(String(data)) as Record<string, unknown>)
        // Data that arrive from one phone after another has taken over are ignored.
        else if (this.anchor === socket) this.handleData(socket, data)
      } catch {
        socket.terminate()
      }
    })
    socket.on('close', () => {
      // The room stays open without a timeout until the anchor has sent some film.
      if (this.anchor !== socket || this.state !== 'live') return
      this.setState('lost')
      this.startTimer(RECONNECT_TIMEOUT, () => this.finish())
    })
  }

  private startTimer(ms: number, onTimeout: () => void) {
    clearTimeout(this.timer)
    this.timer = setTimeout(onTimeout, ms).unref()
  }

  private handleMessage(socket: WebSocket, { take, mime, end }: Record<string, unknown>) {
    const isAnchor = this.anchor === socket
    if (end) return void (isAnchor && this.finish())
    if (typeof take !== 'string' || typeof mime !== 'string') throw new Error('no take')
    if (take.length + mime.length > MAX_NAME_LENGTH) throw new Error('no name')
    // Closes the old connection only now, not when a new one opens: an abandoned connection may open later than the one
    // that has replaced it.
    if (!isAnchor) this.anchor?.close(LIVE_TAKEN_OVER)
    this.anchor = socket
    this.startTimer(SILENCE_TIMEOUT, () => socket.terminate())
    if (take !== this.take.name) this.take = createTake(take, this.filmEnd)
    this.mime ||= mime
    if (this.filmEnd) this.setState('live')
    socket.send(String(this.take.bytes))
  }

  private handleData(socket: WebSocket, data: Buffer) {
    const { take } = this
    this.startTimer(SILENCE_TIMEOUT, () => socket.terminate())
    take.bytes += data.length
    take.size += data.length
    take.rest.push(data)
    if (take.size >= take.needed) this.splitData(Buffer.concat(take.rest))
    socket.send(String(take.bytes))
  }

  /**
   * The recorder's pieces can end anywhere. Data up to a `moov` box are the head of a take, data up to an `mdat` box
   * are a fragment.
   */
  private splitData(data: Buffer) {
    let [from, count, needed] = [0, 0, BOX_HEADER_SIZE]
    const keepRest = () => {
      const rest = data.subarray(from)
      Object.assign(this.take, { rest: [rest], size: rest.length, needed: needed - from })
    }
    for (const { type, end } of boxes(data)) {
      const isLast = LAST_BOXES.includes(type)
      needed = isLast ? end : end + BOX_HEADER_SIZE
      if (++count > MAX_BOXES) throw new Error('no fragment ends')
      if (!isLast || end > data.length) continue
      // A copy, because the fragment is kept longer than the other data.
      const part = Buffer.from(data.subarray(from, end))
      ;[from, count, needed] = [end, 0, end + BOX_HEADER_SIZE]
      keepRest()
      if (type === 'moov') this.addHead(part)
      else this.addFragment(part)
    }
    if (needed <= data.length || needed - from > MAX_FRAGMENT_SIZE) throw new Error('no fragment ends')
    keepRest()
  }

  private addHead(head: Buffer) {
    const tracks = (this.take.tracks = tracksOf(head))
    if (!tracks.vide) throw new Error('no picture')
    if (this.film) {
      const isSame = kindsOf(tracks).every(
        (kind) =>
          tracks[kind]!.rate === this.firstTracks[kind]?.rate &&
          tracks[kind]!.codec.equals(this.firstTracks[kind].codec),
      )
      if (!isSame) throw new Error('the film of another camera cannot be appended')
      return
    }
    this.head = head
    this.firstTracks = tracks
    this.film = Recording.begin(this.path, head)
    for (const viewer of this.viewers) viewer.send(head)
  }

  private addFragment(fragment: Buffer) {
    const runs = moveToTimeline(fragment, this.take.tracks, this.firstTracks, this.take.shift)
    const ends = kindsOf(runs).map(
      (kind) => (runs[kind]!.time + runs[kind]!.length) / this.firstTracks[kind]!.rate,
    )
    if (!ends.length) return
    this.filmEnd = Math.max(...ends)
    const isLong = this.filmEnd >= MAX_RECORDING_TIME || this.film!.isFull
    if (!isLong && !wouldFillDisk(dirname(this.path), fragment.length)) this.film!.add(fragment, runs)
    this.setState('live')
    this.latest = [...this.latest.slice(-1), fragment]
    for (const viewer of this.viewers) if (viewer.bufferedAmount < MAX_UNSENT) viewer.send(fragment)
  }

  watch(socket: WebSocket) {
    this.viewers.add(socket)
    socket.on('close', () => this.viewers.delete(socket))
    this.sendState(socket)
    if (this.state === 'ended' || !this.head) return
    for (const part of [this.head, ...this.latest]) socket.send(part)
  }

  private sendState(viewer: WebSocket) {
    viewer.send(JSON.stringify({ state: this.state, mime: this.mime }))
  }

  private setState(state: LiveStreamState) {
    if (state === this.state) return
    this.state = state
    for (const viewer of this.viewers) this.sendState(viewer)
    this.listener.onStateChange?.(state)
  }

  get seconds() {
    return this.filmEnd
  }

  finish() {
    if (this.state === 'ended') return
    clearTimeout(this.timer)
    try {
      if (this.filmEnd) this.film!.finish()
      else this.film?.close()
    } catch (error) {
      // The file can also be played in fragments.
      console.warn(`A recording could not be finished: ${(error as Error).message}`)
    }
    this.setState('ended')
    this.anchor?.close(LIVE_ENDED)
  }
}
