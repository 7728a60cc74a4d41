import { toast } from './ui'

/** Plays one sound at a time. `ended` is told whenever it falls silent, for whatever reason. */
export function createPlayer(ended: () => void) {
  const audio = new Audio()
  // The news of a pause comes late: another sound may be playing by then.
  for (const event of ['ended', 'pause', 'error'])
    audio.addEventListener(event, () => (audio.paused || audio.error) && ended())
  return {
    play(src: string) {
      audio.src = src
      audio.play().catch((error: Error) => {
        if (error.name === 'AbortError') return
        ended()
        toast('暂时无法播放')
      })
    },
    stop: () => audio.pause(),
  }
}
