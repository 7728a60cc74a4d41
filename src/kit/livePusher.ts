import { createStage } from './film/stage'
import { blockReload } from './http'
import { filmType, sendFilm, type SentFilm } from './liveFilm'

/**
 * lost: the connection is lost and is being restored. over: the live stream has ended, or the
 * connection was lost for too long. taken: the anchor streams from another phone or page.
 */
export type PushState = 'live' | 'lost' | 'over' | 'taken'

/** The anchor's side of a live stream: sends the camera's picture, with beauty and filter, to the viewers. */
export function createPusher(canvas: HTMLCanvasElement, onStateChange: (state: PushState) => void) {
  const stage = createStage(canvas)
  let film: SentFilm | undefined
  let allowReload: (() => void) | undefined

  return {
    stage,
    /** Whether the browser can record MP4 films. Some browsers can only play them. */
    canPush: () => Boolean(filmType()),
    /** Whether the browser can stream to this address: only sockets work. */
    canReach: (url: string) => /^wss?:/.test(url),
    /** A test picture replaces a missing camera, and a tone a missing or refused microphone. */
    async startCamera(isFront: boolean) {
      const isSeen = await stage.open(isFront)
      const isHeard = (await stage.openMicrophone()) === 'open'
      if (!isHeard) stage.playTone()
      return { isSeen, isHeard }
    },
    switchCamera: (isFront: boolean) => stage.open(isFront),
    setMicrophone: stage.setMicrophoneOn,
    /**
     * Call it within a tap, because browsers allow no sound before one. Resolves to whether the server receives the
     * stream.
     */
    async startPush(url: string) {
      // A new release must not reload the app during the live stream.
      allowReload ??= blockReload()
      await stage.wake()
      let isLive = false
      const sent = sendFilm(stage.stream, url, {
        onConnectionChange: (isConnected) => isLive && onStateChange(isConnected ? 'live' : 'lost'),
        onEnd: (isTakenOver) => onStateChange(isTakenOver ? 'taken' : 'over'),
      })
      // Set before the stream has started, so that `close` can stop it if the anchor leaves meanwhile.
      film = sent
      isLive = await sent.begun
      if (isLive) onStateChange('live')
      else void sent.stop(false)
      return isLive
    },
    /** Ends the live stream. Resolves when its last part has arrived or is given up. */
    async stopPush() {
      const sent = film
      film = undefined
      const endUpload = blockReload()
      await sent?.stop()
      endUpload()
    },
    /** Shows the viewers that the anchor is away. */
    pauseVideo: () => stage.setAway(true),
    resumeVideo: () => stage.setAway(false),
    /** Releases the camera. A live stream that was not ended can be resumed for a while. */
    close() {
      void film?.stop(false)
      film = undefined
      stage.close()
      allowReload?.()
    },
  }
}

export type Pusher = ReturnType<typeof createPusher>
