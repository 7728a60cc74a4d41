import { shallowReactive } from 'vue'
import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { framesOf } from './player'
import { findFile, keepFile } from '../files'

const FRAMES = 10

/**
 * The film that is being finished. The page that publishes it lies over the one where it was cut and comes at its own
 * time: both read how far it is here.
 */
export interface FilmExport {
  state: 'idle' | 'composing' | 'done' | 'failed'
  progress: number
  /** Where the finished film is kept. */
  path: string
  /** Pictures to choose a cover from: local addresses. */
  frames: string[]
}

const nothing = (): FilmExport => ({ state: 'idle', progress: 0, path: '', frames: [] })

export const filmExport = shallowReactive(nothing())

let work = new AbortController()

/** Ends what is being made, and frees its pictures. */
export function cancelExport() {
  work.abort()
  filmExport.frames.forEach((frame) => URL.revokeObjectURL(frame))
  Object.assign(filmExport, nothing())
}

/** Takes up a film that was finished before the app was loaded anew. Whether it is still there. */
export async function resumeExport(path: string) {
  const film = await findFile(path)
  if (!film) return false
  const frames = await framesOf(film, NO_EFFECTS, FRAMES).catch(() => [])
  Object.assign(filmExport, { state: 'done', progress: 1, path, frames: frames.map(URL.createObjectURL) })
  return true
}

/** Finishes a film, with a look on it or as it is. One at a time: another one takes its place. */
export async function exportFilm(film: Blob, look: Look | null) {
  cancelExport()
  const { signal } = (work = new AbortController())
  filmExport.state = 'composing'
  try {
    const frames = await framesOf(film, look ?? NO_EFFECTS, FRAMES)
    signal.throwIfAborted()
    filmExport.frames = frames.map((frame) => URL.createObjectURL(frame))
    const { compose } = await import('./compose')
    const made = await compose(film, look, {
      signal,
      progress: (part) => signal.aborted || (filmExport.progress = part),
    })
    const path = await keepFile(made)
    signal.throwIfAborted()
    Object.assign(filmExport, { state: 'done', progress: 1, path })
  } catch (error) {
    if (signal.aborted) return
    console.warn(error)
    filmExport.state = 'failed'
  }
}
