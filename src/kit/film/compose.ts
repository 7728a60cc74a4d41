import {
  BlobSource,
  Conversion,
  Input,
  MP4,
  Mp4OutputFormat,
  Output,
  QTFF,
  Quality,
  StreamTarget,
  WEBM,
  canEncodeAudio,
  canEncodeVideo,
  type InputTrack,
  type StreamTargetChunk,
} from 'mediabunny'
import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { createEffects } from './effects'
import { fittingSize, openFilm } from './player'
import { VIDEO_BITRATE, recordingType } from './filmRecording'

interface Options {
  /** Called with values from 0 to 1. */
  progress(part: number): void
  signal: AbortSignal
}

/**
 * Chunk size in bytes. Writing pauses before each chunk, so that the page stays responsive while the user types the
 * title.
 */
const CHUNK_SIZE = 2 ** 19

/** A packet contains 1024 samples, of which there are at most 48,000 per second. */
const AAC_PACKETS_PER_SECOND = 48_000 / 1024

/** Collects the written chunks as blobs, which a browser can move to the disk: a long film must not fill the memory. */
function createCollector() {
  const parts: BlobPart[] = []
  const lateChunks: { data: Uint8Array<ArrayBuffer>; position: number }[] = []
  let end = 0
  return {
    stream: new WritableStream<StreamTargetChunk>({
      async write({ data, position }) {
        await new Promise((done) => setTimeout(done))
        // The film's index is written last, but its place is at the start of the file.
        if (position < end) return void lateChunks.push({ position, data: data.slice() })
        if (position > end) parts.push(new Uint8Array(position - end))
        parts.push(new Blob([data.slice()]))
        end = position + data.length
      },
    }),
    film() {
      const whole = lateChunks.reduce(
        (film, { position, data }) =>
          new Blob([film.slice(0, position), data, film.slice(position + data.length)]),
        new Blob(parts),
      )
      return new Blob([whole], { type: 'video/mp4' })
    },
  }
}

/** Counts the packets of a track. The library's estimate can be too low for the irregular recordings of browsers. */
async function countPackets(track: InputTrack) {
  return { maximumPacketCount: (await track.computePacketStats()).packetCount + 1 }
}

/** Converts a film without playing it, which is faster and loses no frame. Resolves to null if that is not possible. */
async function convert(film: Blob, look: Look | null, { progress, signal }: Options): Promise<Blob | null> {
  let effects: ReturnType<typeof createEffects> = null
  let conversion: Conversion | undefined
  const stop = () => void conversion?.cancel()
  try {
    const input = new Input({ source: new BlobSource(film), formats: [MP4, QTFF, WEBM] })
    const track = await input.getPrimaryVideoTrack()
    if (!track) return null
    const canEncode = await canEncodeVideo('avc')
    const bitrate = (film.size * 8) / (await track.computeDuration())
    const isSmall = bitrate < 2 * VIDEO_BITRATE
    const isCopied = !look && (await track.getCodec()) === 'avc' && (isSmall || !canEncode)
    if (!isCopied && !canEncode) return null
    const size = fittingSize(await track.getDisplayWidth(), await track.getDisplayHeight())
    const canvas = Object.assign(document.createElement('canvas'), size)
    if (!isCopied) effects = createEffects(canvas)
    const { stream, film: made } = createCollector()
    conversion = await Conversion.init({
      input,
      output: new Output({
        format: new Mp4OutputFormat({ fastStart: 'reserve' }),
        target: new StreamTarget(stream, { chunked: true, chunkSize: CHUNK_SIZE }),
      }),
      showWarnings: false,
      async audio(one) {
        // iPhones before iOS 18.4 cannot play the Opus sound that some browsers record.
        if ((await one.getCodec()) !== 'opus' || !(await canEncodeAudio('aac'))) return countPackets(one)
        const seconds = await one.computeDuration()
        return { codec: 'aac', maximumPacketCount: Math.ceil((seconds + 1) * AAC_PACKETS_PER_SECOND) }
      },
      video: async (one) => {
        const packetCount = await countPackets(one)
        if (isCopied) return packetCount
        return {
          ...packetCount,
          codec: 'avc',
          quality: new Quality({ bitrate: VIDEO_BITRATE }),
          keyFrameInterval: 1,
          forceTranscode: true,
          // Phones can save films rotated, with the angle in the metadata. The frames that are drawn here are already
          // upright.
          allowTransformationMetadata: false,
          processedWidth: size.width,
          processedHeight: size.height,
          process(sample) {
            const frame = sample.toVideoFrame()
            effects?.draw(frame, look ?? NO_EFFECTS)
            frame.close()
            return canvas
          },
        }
      },
    })
    // Tracks that cannot be written are discarded. A film without its sound would be a failure.
    if (!conversion.isValid || conversion.discardedTracks.length) return null
    conversion.onProgress = progress
    signal.addEventListener('abort', stop)
    signal.throwIfAborted()
    await conversion.execute()
    return made()
  } catch (error) {
    signal.throwIfAborted()
    console.warn(error)
    return null
  } finally {
    signal.removeEventListener('abort', stop)
    effects?.close()
  }
}

/** Records the film while it is played. This takes as long as the film, and works only while the page is visible. */
async function recordPlayback(film: Blob, look: Look, options: Options): Promise<Blob> {
  const { progress, signal } = options
  const { video, close } = await openFilm(film)
  const canvas = Object.assign(
    document.createElement('canvas'),
    fittingSize(video.videoWidth, video.videoHeight),
  )
  // Some phones record black frames from a canvas that is not in the page.
  canvas.style.cssText = 'position:fixed;width:1px;height:1px'
  document.body.append(canvas)
  const effects = createEffects(canvas)
  const audio = new AudioContext()
  const listening = new AbortController()
  try {
    const sound = audio.createMediaStreamDestination()
    audio.createMediaElementSource(video).connect(sound)
    await audio.resume()
    const stream = new MediaStream([...canvas.captureStream().getTracks(), ...sound.stream.getTracks()])
    const recorder = new MediaRecorder(stream, {
      mimeType: recordingType(),
      videoBitsPerSecond: VIDEO_BITRATE,
    })
    const parts: Blob[] = []
    recorder.ondataavailable = ({ data }) => parts.push(data)
    const draw = () => {
      effects?.draw(video, look)
      progress(video.currentTime / video.duration)
      if (!video.ended) video.requestVideoFrameCallback(draw)
    }
    draw()
    recorder.start(1000)
    await new Promise<unknown>((done, fail) => {
      const until = { signal: listening.signal }
      video.onended = done
      video.onerror = fail
      // The phone can pause the film, for example when headphones are unplugged.
      video.onpause = () => video.ended || fail(new Error('Paused'))
      signal.addEventListener('abort', () => fail(signal.reason), until)
      document.addEventListener('visibilitychange', () => document.hidden && fail(new Error('Hidden')), until)
      video.play().catch(fail)
    })
    await new Promise((done) => {
      recorder.onstop = done
      recorder.stop()
    })
    const played = new Blob(parts, { type: recorder.mimeType.split(';')[0] })
    // Reports no progress, because the bar would start again.
    return (await convert(played, null, { signal, progress() {} })) ?? played
  } finally {
    listening.abort()
    close()
    void audio.close()
    effects?.close()
    canvas.remove()
  }
}

/**
 * Renders the finished film with the look applied, as an MP4 if the browser can make one. Without a look, the
 * picture of a small H.264 film is copied unchanged if possible.
 */
export async function compose(film: Blob, look: Look | null, options: Options): Promise<Blob> {
  return (await convert(film, look, options)) ?? recordPlayback(film, look ?? NO_EFFECTS, options)
}
