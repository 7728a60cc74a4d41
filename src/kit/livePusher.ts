import { createStage } from './film/stage'
import { blockReload } from './http'
import { filmType, sendFilm, type SentFilm } from './liveFilm'

/**
 * off: nothing is sent. lost: the line is broken and is being mended. over: the server takes nothing more. taken: the
 * same, as the anchor films from elsewhere.
 */
export type PushState = 'off' | 'live' | 'lost' | 'over' | 'taken'

/** The anchor's side of a live: what his camera sees, with beauty and filter, on its way to whoever watches. */
export function createPusher(canvas: HTMLCanvasElement, changed: (state: PushState) => void) {
  const stage = createStage(canvas)
  let film: SentFilm | undefined
  let over: (() => void) | undefined

  return {
    stage,
    /** Some browsers can watch, but not record what others can play. */
    canPush: () => Boolean(filmType()),
    /** A browser sends films through sockets only. */
    canReach: (url: string) => /^wss?:/.test(url),
    /** Without a camera a test picture takes its place, and a tone that of a microphone. */
    async startCamera(isFront: boolean) {
      const isSeen = await stage.open(isFront)
      const isHeard = (await stage.openMicrophone()) === 'open'
      if (!isHeard) stage.playTone()
      return { isSeen, isHeard }
    },
    switchCamera: (isFront: boolean) => stage.open(isFront),
    setMicrophone: stage.setVoice,
    /** Call it within a tap: before one there is no sound. Whether the server gets what is filmed. */
    async startPush(url: string) {
      // A new release waits until he is off the air.
      over ??= blockReload()
      await stage.wake()
      let isLive = false
      const sent = sendFilm(stage.stream, url, {
        changed: (isConnected) => isLive && changed(isConnected ? 'live' : 'lost'),
        ended: (isTaken) => changed(isTaken ? 'taken' : 'over'),
      })
      // From now on: whoever leaves before it has begun would stay on air.
      film = sent
      isLive = await sent.begun
      if (isLive) changed('live')
      else void sent.stop(false)
      return isLive
    },
    /** The live is over. Wait until what was filmed last has arrived, or can't any more. */
    async stopPush() {
      const sent = film
      film = undefined
      const arrived = blockReload()
      await sent?.stop()
      arrived()
    },
    /** Whoever watches sees that the anchor is away. */
    pauseVideo: () => stage.setAway(true),
    resumeVideo: () => stage.setAway(false),
    /** Lets go of camera and line. A live that was not stopped can be gone on with for a while. */
    close() {
      void film?.stop(false)
      film = undefined
      stage.close()
      over?.()
    },
  }
}

export type Pusher = ReturnType<typeof createPusher>
