import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { createEffects } from './effects'

/** A damaged film may say nothing at all: what has not come by then never will. */
const PATIENCE = 10_000

/** Waits until a film tells this. */
function heard(video: HTMLVideoElement, event: 'loadeddata' | 'durationchange' | 'seeked') {
  return new Promise<void>((done, fail) => {
    const unreadable = () => fail(video.error ?? new Error('No film that this browser can read'))
    if (video.error) return unreadable()
    const patience = setTimeout(unreadable, PATIENCE)
    video.onerror = unreadable
    video[`on${event}`] = () => (clearTimeout(patience), done())
  })
}

/** A film that can be drawn from. `close` frees it. */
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
  try {
    await heard(video, 'loadeddata')
    // Of some films a browser can only read the sound.
    if (!video.videoWidth) throw new Error('A film without pictures')
    // A browser's own recordings don't tell their length: it is known once their end was looked for.
    if (video.duration === Infinity) {
      video.currentTime = Number.MAX_SAFE_INTEGER
      await heard(video, 'durationchange')
      video.currentTime = 0
      await heard(video, 'seeked')
    }
  } catch (error) {
    close()
    throw error
  }
  return { video, close }
}

const even = (length: number) => Math.round(length / 2) * 2

/** The size in which a film is shown and made: phones refuse odd numbers. */
export function fittingSize(width: number, height: number, longest = 1280) {
  const scale = Math.min(1, longest / Math.max(width, height))
  return { width: even(width * scale), height: even(height * scale) }
}

/** Plays a film in a loop on a canvas, which takes the film's shape. */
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
    // Before the first tap a browser plays nothing aloud.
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
    /** Shown at once, also while it is paused. */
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

/** Pictures spread over a film, with a look on them. */
export async function framesOf(film: Blob, look: Readonly<Look>, count: number): Promise<Blob[]> {
  const { video, close } = await openFilm(film)
  const size = fittingSize(video.videoWidth, video.videoHeight, 960)
  const canvas = Object.assign(document.createElement('canvas'), size)
  const effects = createEffects(canvas)
  const frames: Blob[] = []
  try {
    for (let index = 0; index < count; index++) {
      // The first picture is often still dark, the last one may not exist: the middle of each part is taken.
      video.currentTime = (video.duration * (index + 0.5)) / count
      await heard(video, 'seeked')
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
