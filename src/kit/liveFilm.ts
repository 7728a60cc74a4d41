import { FILM_OVER, FILM_TAKEN } from '@/contract/codes'
import { openReconnectingSocket } from './reconnectingSocket'

const BITS = 900_000
const SOUND_BITS = 64_000
/** A whole picture this often, in milliseconds: a viewer is that much behind, and can begin at each. */
const KEY_PICTURES = 500
const PIECE = 100
/** So many pieces are on their way at most: after a gap its answers would come behind a minute of film. */
const AHEAD = 30
/** Long enough for a line that falls silent at once to be mended. */
const FIRST_PIECE = 20_000
/** When nothing of the rest has arrived for so long, the server has ended the live by itself. */
const LAST_PIECE = 90_000

/** What plays everywhere comes first. */
const TYPES = ['video/mp4;codecs=avc1.42E01F,mp4a.40.2', 'video/mp4;codecs=avc1.42E01F,opus', 'video/mp4']

export const filmType = () =>
  typeof MediaRecorder === 'undefined' ? undefined : TYPES.find((type) => MediaRecorder.isTypeSupported(type))

interface Options {
  bits?: number
  /** The connection is there, or gone for the moment. */
  changed?(isConnected: boolean): void
  /** The server takes nothing more: the live is over, or goes on from another phone or page. */
  ended?(isContinuedElsewhere: boolean): void
}

/**
 * Sends what is filmed to a live address, as it is filmed. Pieces are kept until the server has them: a line that breaks
 * costs nothing but time. The stream's tracks must stay the same all the while.
 */
export function sendFilm(stream: MediaStream, url: string, { bits = BITS, changed, ended }: Options = {}) {
  const options = {
    mimeType: filmType(),
    videoBitsPerSecond: bits,
    audioBitsPerSecond: SOUND_BITS,
    videoKeyFrameIntervalDuration: KEY_PICTURES,
  }
  const recorder = new MediaRecorder(stream, options)
  const take = crypto.getRandomValues(new Uint32Array(2)).join('-')
  /** What the server has not confirmed yet, where that begins in the take, and how much of it is on its way. */
  const queue: Blob[] = []
  let start = 0
  let sent = 0
  let isReady = false
  let isOver = false
  let isGivenUp = false
  let hasBegun: (isLive: boolean) => void
  const begun = new Promise<boolean>((done) => (hasBegun = done))
  setTimeout(() => hasBegun(false), FIRST_PIECE)
  let hasArrived: () => void
  const arrived = new Promise<void>((done) => (hasArrived = done))
  let patience: ReturnType<typeof setTimeout>

  function awaitRest() {
    clearTimeout(patience)
    patience = setTimeout(letGo, LAST_PIECE)
    if (!queue.length) hasArrived()
  }
  function letGo() {
    clearTimeout(patience)
    line.close()
    hasArrived()
  }

  function pump() {
    if (!isReady) return
    while (sent < Math.min(queue.length, AHEAD)) line.send(queue[sent++]!)
    if (isGivenUp && sent === queue.length) line.send('{"end":true}')
  }

  const events = {
    open: () => void line.send(JSON.stringify({ take, mime: recorder.mimeType })),
    message(text: string) {
      const bytes = Number(text)
      while (queue.length && start + queue[0]!.size <= bytes) {
        start += queue.shift()!.size
        sent--
        if (isGivenUp) awaitRest()
      }
      if (bytes) hasBegun(true)
      if (!isReady) {
        // The first answer of a connection: whatever is not confirmed goes out again.
        isReady = true
        sent = 0
        changed?.(true)
      }
      pump()
    },
    lost(code?: number) {
      const isTaken = code === FILM_TAKEN
      const isLost = code !== FILM_OVER && !isTaken
      if (isReady && isLost) changed?.(false)
      isReady = false
      if (isLost) return
      letGo()
      if (isOver) return
      isOver = true
      hasBegun(false)
      if (recorder.state !== 'inactive') recorder.stop()
      ended?.(isTaken)
    },
  }
  const line = openReconnectingSocket(url, events, { every: 0 })

  recorder.ondataavailable = ({ data }) => {
    if (!data.size) return
    queue.push(data)
    pump()
  }
  recorder.start(PIECE)

  return {
    /** Whether the server has got the first of it. */
    begun,
    /**
     * `isGiven`: the live is over, which the server hears behind the last of it, as soon as the line lets it: wait until
     * then. Otherwise the anchor only leaves, and may come back.
     */
    async stop(isGiven = true) {
      if (isOver) return
      if (recorder.state !== 'inactive') {
        const stopped = new Promise((done) => (recorder.onstop = done))
        recorder.stop()
        await stopped
      }
      isOver = true
      isGivenUp = isGiven
      pump()
      if (!isGiven) return line.close()
      awaitRest()
      await arrived
    },
  }
}

export type SentFilm = ReturnType<typeof sendFilm>

/** The reserve that is left when new data comes, in seconds: more is played away, far more is skipped. */
const RESERVE = 0.35
/** Who has just joined is so far behind, and soon no longer. */
const LATE = 1
const FAR = 3
const KEPT = 20
/** Nobody looks at a picture that stands still for longer. */
const PING = 4000

/** cut: nothing comes from the server. Otherwise how the anchor is doing. */
export type LiveState = 'new' | 'live' | 'lost' | 'ended' | 'cut'

/** Shows in a video element what is being filmed at a live address. Gives the way to stop. */
export function playLive(video: HTMLVideoElement, url: string, changed: (state: LiveState) => void) {
  const Source =
    (window as { ManagedMediaSource?: typeof MediaSource }).ManagedMediaSource ?? window.MediaSource
  let buffer: SourceBuffer | undefined
  let queue: ArrayBuffer[] = []
  let address = ''
  let isJoined = false

  const behind = () => {
    const { buffered } = video
    return buffered.length ? buffered.end(buffered.length - 1) - video.currentTime : 0
  }

  function next() {
    if (!buffer || buffer.updating || !queue.length) return
    const { buffered } = buffer
    if (buffered.length && video.currentTime - buffered.start(0) > KEPT)
      return buffer.remove(0, video.currentTime - KEPT / 2)
    const reserve = video.paused ? 0 : behind()
    video.playbackRate = reserve > LATE ? 1.25 : reserve > RESERVE ? 1.08 : 1
    try {
      buffer.appendBuffer(queue.shift()!)
    } catch {
      // The element has given up on this stream: it begins anew.
      line.renew()
    }
  }

  function appended() {
    const { buffered } = video
    if (buffered.length) {
      const start = buffered.start(buffered.length - 1)
      const end = buffered.end(buffered.length - 1)
      if (video.currentTime < start || behind() > FAR) video.currentTime = Math.max(start, end - 1)
      if (video.paused) void video.play().catch(() => {})
    }
    next()
  }

  function open(type: string) {
    const media = new Source()
    URL.revokeObjectURL(address)
    address = URL.createObjectURL(media)
    buffer = undefined
    video.disableRemotePlayback = true
    video.src = address
    media.addEventListener(
      'sourceopen',
      () => {
        buffer = media.addSourceBuffer(type)
        buffer.addEventListener('updateend', appended)
        next()
      },
      { once: true },
    )
  }

  const events = {
    open() {
      queue = []
      isJoined = false
    },
    message(text: string) {
      const { state, mime } = JSON.parse(text) as { state: LiveState; mime: string }
      if (mime && !isJoined) open(mime)
      isJoined ||= Boolean(mime)
      if (state === 'ended') line.close()
      changed(state)
    },
    bytes(data: ArrayBuffer) {
      queue.push(data)
      next()
    },
    lost: () => changed('cut'),
  }
  const line = openReconnectingSocket(url, events, { every: PING })

  return () => {
    line.close()
    URL.revokeObjectURL(address)
    video.removeAttribute('src')
    video.load()
  }
}
