import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { createEffects } from './effects'

/** Milliseconds to wait for an event. A damaged film may send none, not even an error. */
const EVENT_TIMEOUT = 10_000

function waitForEvent(video: HTMLVideoElement, event: 'loadeddata' | 'durationchange' | 'seeked') {
  return new Promise<void>((done, fail) => {
    const unreadable = () => fail(video.error ?? new Error('No film that this browser can read'))
    if (video.error) return unreadable()
    const timer = setTimeout(unreadable, EVENT_TIMEOUT)
    video.onerror = unreadable
    video[`on${event}`] = () => (clearTimeout(timer), done())
  })
}

/** Opens a film so that its frames can be drawn. `close` frees it. */
export async function openFilm(film: Blob) {
  const url = URL.createObjectURL(film)
  const video = Object.assign(document.createElement('video'), {
    src: url,
    playsInline: true,
    preload: 'auto',
  })
  function close() {
    video.pause()
    video.removeAttribute('src')
    video.load()
    URL.revokeObjectURL(url)
  }
  // Without this, iPhones load no frame before the film is played.
  video.load()
  try {
    await waitForEvent(video, 'loadeddata')
    // The browser may be able to read only the sound of a film.
    if (!video.videoWidth) throw new Error('A film without pictures')
    // Some recordings of browsers do not contain their duration. It is known after a seek to the end.
    if (video.duration === Infinity) {
      video.currentTime = Number.MAX_SAFE_INTEGER
      await waitForEvent(video, 'durationchange')
      video.currentTime = 0
      await waitForEvent(video, 'seeked')
    }
  } catch (error) {
    close()
    throw error
  }
  return { video, close }
}

const even = (length: number) => Math.round(length / 2) * 2

/** Size in which the frames of a film are drawn. Some phones refuse odd numbers. */
export function fittingSize(width: number, height: number, longest = 1280) {
  const scale = Math.min(1, longest / Math.max(width, height))
  return { width: even(width * scale), height: even(height * scale) }
}

/** Plays a film in a loop on a canvas, which gets the shape of the film. */
export async function previewFilm(canvas: HTMLCanvasElement, film: Blob) {
  const { video, close } = await openFilm(film)
  Object.assign(canvas, fittingSize(video.videoWidth, video.videoHeight))
  const effects = createEffects(canvas)
  let look: Readonly<Look> = NO_EFFECTS
  let isClosed = false
  function next() {
    if (isClosed) return
    effects?.draw(video, look)
    video.requestVideoFrameCallback(next)
  }
  async function play() {
    // Browsers play no sound before the first tap. Later attempts may succeed.
    video.muted = false
    await video.play().catch(() => {
      video.muted = true
      return video.play().catch(() => {})
    })
  }
  video.loop = true
  next()
  await play()
  return {
    play,
    pause: () => video.pause(),
    isPaused: () => video.paused,
    /** Also changes the picture of a paused film. */
    setLook(wanted: Readonly<Look>) {
      look = wanted
      effects?.draw(video, look)
    },
    close() {
      isClosed = true
      effects?.close()
      close()
    },
  }
}

export type Preview = Awaited<ReturnType<typeof previewFilm>>

/** Frames at regular intervals of a film, with a look applied. */
export async function extractFrames(film: Blob, look: Readonly<Look>, count: number): Promise<Blob[]> {
  const { video, close } = await openFilm(film)
  const size = fittingSize(video.videoWidth, video.videoHeight, 960)
  const canvas = Object.assign(document.createElement('canvas'), size)
  const effects = createEffects(canvas)
  const frames: Blob[] = []
  try {
    for (let index = 0; index < count; index++) {
      // Takes the middle of each interval: the first frame is often still dark, and the last one may not exist.
      video.currentTime = (video.duration * (index + 0.5)) / count
      await waitForEvent(video, 'seeked')
      effects?.draw(video, look)
      const frame = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.85))
      if (frame) frames.push(frame)
    }
  } finally {
    effects?.close()
    close()
  }
  return frames
}
