import { toast } from './ui'

/** Plays one sound at a time. Calls `onStop` when a sound has stopped and no other one is playing. */
export function createPlayer(onStop: () => void) {
  const audio = new Audio()
  // The pause event comes late, when another sound may already be playing.
  for (const event of ['ended', 'pause', 'error'])
    audio.addEventListener(event, () => (audio.paused || audio.error) && onStop())
  return {
    play(src: string) {
      audio.src = src
      audio.play().catch((error: Error) => {
        if (error.name === 'AbortError') return
        onStop()
        toast('暂时无法播放')
      })
    },
    stop: () => audio.pause(),
  }
}
