import { LIVE_ENDED, LIVE_TAKEN_OVER } from '@/contract/codes'
import { openReconnectingSocket } from './reconnectingSocket'

const VIDEO_BITRATE = 900_000
const AUDIO_BITRATE = 64_000
/** Milliseconds between two key frames. Viewers can join only at a key frame, so this interval adds to their delay. */
const KEY_FRAME_INTERVAL = 500
const FRAGMENT_LENGTH = 100
/**
 * Maximum number of film fragments that are sent before the server confirms one. After an outage, hundreds can be
 * waiting.
 */
const MAX_UNCONFIRMED = 30
/** Milliseconds to wait until the server has received the first fragment. */
const START_TIMEOUT = 20_000
/**
 * Milliseconds without a confirmation after which the remaining fragments are given up. The server then ends the live
 * stream by itself.
 */
const END_TIMEOUT = 90_000
/** Milliseconds without a connection after which the live stream counts as ended. */
const OFFLINE_TIMEOUT = 120_000

/** Types that most browsers can play come first. */
const TYPES = ['video/mp4;codecs=avc1.42E01F,mp4a.40.2', 'video/mp4;codecs=avc1.42E01F,opus', 'video/mp4']

export const filmType = () => TYPES.find((type) => MediaRecorder.isTypeSupported(type))

interface Options {
  /** Called when the connection is made or lost. */
  onConnectionChange?(isConnected: boolean): void
  /** Called when the live stream ends without `stop`, or continues from another phone or page. */
  onEnd?(isTakenOver: boolean): void
}

/**
 * Sends a recording to the address of a live room while it is made. Fragments are kept until the server has confirmed
 * them, so that a short loss of the connection only causes a delay. The tracks of the stream must stay the same.
 */
export function sendFilm(stream: MediaStream, url: string, { onConnectionChange, onEnd }: Options = {}) {
  const options = {
    mimeType: filmType(),
    videoBitsPerSecond: VIDEO_BITRATE,
    audioBitsPerSecond: AUDIO_BITRATE,
    videoKeyFrameIntervalDuration: KEY_FRAME_INTERVAL,
  }
  const recorder = new MediaRecorder(stream, options)
  const take = crypto.getRandomValues(new Uint32Array(2)).join('-')
  /**
   * Fragments that the server has not confirmed. `queueStart` is the position of the first one in the recording, in
   * bytes; `sentCount` is the number of those that were sent on this connection.
   */
  const queue: Blob[] = []
  let queueStart = 0
  let sentCount = 0
  let isReady = false
  let isOver = false
  let isEnding = false
  let resolveStarted: (isLive: boolean) => void
  const started = new Promise<boolean>((done) => (resolveStarted = done))
  setTimeout(() => resolveStarted(false), START_TIMEOUT)
  let resolveArrived: () => void
  const arrived = new Promise<void>((done) => (resolveArrived = done))
  let endTimer: ReturnType<typeof setTimeout>
  let offlineTimer: ReturnType<typeof setTimeout>

  function awaitConfirmation() {
    clearTimeout(endTimer)
    endTimer = setTimeout(finish, END_TIMEOUT)
    if (!queue.length) resolveArrived()
  }
  function finish() {
    clearTimeout(endTimer)
    clearTimeout(offlineTimer)
    socket.close()
    resolveArrived()
  }

  function handleEnd(isTakenOver: boolean) {
    finish()
    if (isOver) return
    isOver = true
    resolveStarted(false)
    if (recorder.state !== 'inactive') recorder.stop()
    onEnd?.(isTakenOver)
  }

  function sendNext() {
    if (!isReady) return
    while (sentCount < Math.min(queue.length, MAX_UNCONFIRMED)) socket.send(queue[sentCount++]!)
    if (isEnding && sentCount === queue.length) socket.send('{"end":true}')
  }

  const events = {
    open: () => void socket.send(JSON.stringify({ take, mime: recorder.mimeType })),
    message(text: string) {
      const bytes = Number(text)
      while (queue.length && queueStart + queue[0]!.size <= bytes) {
        queueStart += queue.shift()!.size
        sentCount--
        if (isEnding) awaitConfirmation()
      }
      if (bytes) resolveStarted(true)
      if (!isReady) {
        // The first reply of a connection: sending begins with the first unconfirmed fragment.
        isReady = true
        sentCount = 0
        clearTimeout(offlineTimer)
        onConnectionChange?.(true)
      }
      sendNext()
    },
    lost(code?: number) {
      const wasReady = isReady
      isReady = false
      if (code === LIVE_ENDED || code === LIVE_TAKEN_OVER) return handleEnd(code === LIVE_TAKEN_OVER)
      if (!wasReady) return
      onConnectionChange?.(false)
      offlineTimer = setTimeout(handleEnd, OFFLINE_TIMEOUT, false)
    },
  }
  const socket = openReconnectingSocket(url, events, { interval: 0 })

  recorder.ondataavailable = ({ data }) => {
    if (!data.size) return
    queue.push(data)
    sendNext()
  }
  recorder.start(FRAGMENT_LENGTH)

  return {
    /** Resolves to whether the server has received the first fragment. */
    begun: started,
    /**
     * With `endsStream`, ends the live stream, and resolves when the server has received all of it or the rest is given
     * up. Otherwise the anchor only leaves and can come back.
     */
    async stop(endsStream = true) {
      if (isOver) return
      if (recorder.state !== 'inactive') {
        const stopped = new Promise((done) => (recorder.onstop = done))
        recorder.stop()
        await stopped
      }
      isOver = true
      isEnding = endsStream
      sendNext()
      if (!endsStream) return socket.close()
      awaitConfirmation()
      await arrived
    },
  }
}

export type SentFilm = ReturnType<typeof sendFilm>

/**
 * Seconds of film in the buffer. With more than `TARGET_BUFFER`, the film is played a little faster; with more than
 * `FAST_BUFFER`, faster still; with more than `MAX_BUFFER`, a part is skipped.
 */
const TARGET_BUFFER = 0.35
const FAST_BUFFER = 1
const MAX_BUFFER = 3
const MAX_PLAYED_BUFFER = 20
/**
 * Milliseconds between two pings. A lost connection has to be noticed soon, because nobody watches a frozen picture for
 * long.
 */
const PING_INTERVAL = 4000

/**
 * `cut`: there is no connection to the server. `unsupported`: this browser cannot play the stream. The server sends the
 * others.
 */
export type LiveState = 'new' | 'live' | 'lost' | 'ended' | 'cut' | 'unsupported'

/** Plays a live stream in a video element. Returns a function that stops it. */
export function playLive(video: HTMLVideoElement, url: string, onStateChange: (state: LiveState) => void) {
  // iPhones before iOS 17.1 have neither.
  const Source: typeof MediaSource | undefined =
    (window as { ManagedMediaSource?: typeof MediaSource }).ManagedMediaSource ?? window.MediaSource
  let buffer: SourceBuffer | undefined
  let queue: ArrayBuffer[] = []
  let address = ''
  let isJoined = false

  const bufferedSeconds = () => {
    const { buffered } = video
    return buffered.length ? buffered.end(buffered.length - 1) - video.currentTime : 0
  }

  function appendNext() {
    if (!buffer || buffer.updating || !queue.length) return
    const { buffered } = buffer
    if (buffered.length && video.currentTime - buffered.start(0) > MAX_PLAYED_BUFFER)
      return buffer.remove(0, video.currentTime - MAX_PLAYED_BUFFER / 2)
    const reserve = video.paused ? 0 : bufferedSeconds()
    video.playbackRate = reserve > FAST_BUFFER ? 1.25 : reserve > TARGET_BUFFER ? 1.08 : 1
    try {
      buffer.appendBuffer(queue.shift()!)
    } catch {
      // The element can no longer play this stream. A new connection starts it again.
      socket.renew()
    }
  }

  function appended() {
    const { buffered } = video
    if (buffered.length) {
      const start = buffered.start(buffered.length - 1)
      const end = buffered.end(buffered.length - 1)
      if (video.currentTime < start || bufferedSeconds() > MAX_BUFFER)
        video.currentTime = Math.max(start, end - 1)
      if (video.paused) void video.play().catch(() => {})
    }
    appendNext()
  }

  function open(type: string) {
    const media = new Source!()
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
        appendNext()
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
      if (mime && !Source?.isTypeSupported(mime)) {
        socket.close()
        return onStateChange('unsupported')
      }
      if (mime && !isJoined) open(mime)
      isJoined ||= Boolean(mime)
      if (state === 'ended') socket.close()
      onStateChange(state)
    },
    bytes(data: ArrayBuffer) {
      queue.push(data)
      appendNext()
    },
    lost: () => onStateChange('cut'),
  }
  const socket = openReconnectingSocket(url, events, { interval: PING_INTERVAL })

  return () => {
    socket.close()
    URL.revokeObjectURL(address)
    video.removeAttribute('src')
    video.load()
  }
}
