import { shallowReactive } from 'vue'
import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { extractFrames } from './player'
import { findFile, saveFile } from '../files'

const FRAME_COUNT = 10

/**
 * State of the export of a film. It is shared by the page where the film was edited and the one that publishes it,
 * which opens over that page.
 */
export interface FilmExport {
  state: 'idle' | 'composing' | 'done' | 'failed'
  progress: number
  path: string
  /** Local addresses of pictures from which the user chooses a cover. */
  frames: string[]
}

const emptyExport = (): FilmExport => ({ state: 'idle', progress: 0, path: '', frames: [] })

export const filmExport = shallowReactive(emptyExport())

let controller = new AbortController()
/** The film whose export was started last, and its look. */
let source: { film: Blob; look: string } | undefined

/** Cancels the export and frees its pictures. */
export function cancelExport() {
  controller.abort()
  controller = new AbortController()
  filmExport.frames.forEach((frame) => URL.revokeObjectURL(frame))
  Object.assign(filmExport, emptyExport())
}

/** Loads a film that was finished before the app was reloaded. Resolves to false if it no longer exists. */
export async function resumeExport(path: string) {
  const { signal } = controller
  const film = await findFile(path)
  if (!film) return false
  const frames = await extractFrames(film, NO_EFFECTS, FRAME_COUNT).catch(() => [])
  if (!signal.aborted)
    Object.assign(filmExport, { state: 'done', progress: 1, path, frames: frames.map(URL.createObjectURL) })
  return true
}

/**
 * Renders a film, with or without a look, and cancels the previous export. A finished export of the same `Blob` and
 * look is kept: if the film was published and the reply was lost, the server recognises it only by its file.
 */
export async function exportFilm(film: Blob, look: Look | null) {
  const wanted = { film, look: JSON.stringify(look) }
  if (filmExport.state === 'done' && source?.film === film && source.look === wanted.look) return
  cancelExport()
  source = wanted
  const { signal } = controller
  filmExport.state = 'composing'
  try {
    const frames = await extractFrames(film, look ?? NO_EFFECTS, FRAME_COUNT)
    signal.throwIfAborted()
    filmExport.frames = frames.map((frame) => URL.createObjectURL(frame))
    const { compose } = await import('./compose')
    const made = await compose(film, look, {
      signal,
      progress: (part) => signal.aborted || (filmExport.progress = part),
    })
    const path = await saveFile(made)
    signal.throwIfAborted()
    Object.assign(filmExport, { state: 'done', progress: 1, path })
  } catch (error) {
    if (signal.aborted) return
    console.warn(error)
    filmExport.state = 'failed'
  }
}
