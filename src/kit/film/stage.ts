import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { isRefusal, withPermission } from '../permissions'
import { createEffects, type TextureSource } from './effects'

const FRAME_RATE = 25

export interface Scene {
  /** Whether a test picture replaces the camera. */
  isSimulated: boolean
  source: TextureSource
  /** Called before each frame. */
  draw?(now: number): void
  close(): void
}

async function openCamera(isFront: boolean, onLost: () => void): Promise<Scene> {
  const video = {
    facingMode: isFront ? 'user' : 'environment',
    width: { ideal: 1280 },
    height: { ideal: 720 },
    frameRate: { ideal: 30 },
  }
  const stream = await navigator.mediaDevices.getUserMedia({ video })
  const track = stream.getVideoTracks()[0]!
  track.onended = onLost
  function close() {
    // Browsers keep a stopped track that has a listener, and with it the whole page.
    track.onended = null
    stream.getTracks().forEach((one) => one.stop())
  }
  const source = Object.assign(document.createElement('video'), {
    srcObject: stream,
    muted: true,
    playsInline: true,
  })
  try {
    await source.play()
  } catch (error) {
    close()
    throw error
  }
  return { isSimulated: false, source, close }
}

/**
 * Prepares camera and microphone for films and live rooms. The picture is drawn on the canvas with beauty and filter.
 * `stream` contains one video track and one audio track, which stay the same when another camera is opened. The canvas
 * must keep its size during a recording.
 */
export function createStage(canvas: HTMLCanvasElement) {
  const effects = createEffects(canvas)
  const audio = new AudioContext()
  const sound = audio.createMediaStreamDestination()
  // Some recorders write no audio track while there is no sound.
  const silence = audio.createConstantSource()
  silence.offset.value = 0
  silence.connect(sound)
  silence.start()
  const voice = audio.createGain()
  voice.connect(sound)
  // `captureStream` gets no frame rate, because browsers would then lose every third frame. `drawFrame` sets the rate.
  const stream = new MediaStream([...canvas.captureStream().getTracks(), ...sound.stream.getTracks()])

  const awayPicture = Object.assign(document.createElement('canvas'), { width: 360, height: 640 })

  let scene: Scene | null = null
  let microphone: MediaStream | null = null
  let isClosed = false
  let openCount = 0
  let timer = 0
  let nextFrameAt = 0
  let awayTimer: ReturnType<typeof setInterval> | 0 = 0

  function drawFrame(now: number) {
    timer = requestAnimationFrame(drawFrame)
    if (now < nextFrameAt || stage.isPaused || awayTimer) return
    nextFrameAt = Math.max(nextFrameAt + 1000 / FRAME_RATE, now - 20)
    scene?.draw?.(now)
    effects?.draw(scene && scene.source, stage.look)
  }

  /** Users expect to see themselves as in a mirror. The stream is not mirrored, so that viewers can read text. */
  function updateMirror() {
    canvas.style.scale = stage.isFront && !stage.isSimulated && !awayTimer ? '-1 1' : ''
  }

  function drawAwayPicture() {
    const { width, height } = awayPicture
    const sheet = awayPicture.getContext('2d')!
    // Draws the frame again, because the canvas keeps its content only until the browser has shown it.
    effects?.draw(scene && scene.source, stage.look)
    // Enlarged again, the small copy is blurred. Safari before 18 has no `filter`.
    sheet.drawImage(canvas, 0, 0, 18, 32)
    sheet.drawImage(awayPicture, 0, 0, 18, 32, 0, 0, width, height)
    sheet.fillStyle = 'rgb(0 0 0 / 0.45)'
    sheet.fillRect(0, 0, width, height)
    sheet.fillStyle = '#fff'
    sheet.font = '24px sans-serif'
    sheet.textAlign = 'center'
    sheet.fillText('主播暂时离开', width / 2, height * 0.42)
  }

  /** Called when the camera stops by itself, for example because another app has taken it. */
  function reopenCamera() {
    stage.onCameraLost()
    void stage.open(stage.isFront)
  }

  const stage = {
    /** Can be changed at any time. */
    look: NO_EFFECTS as Readonly<Look>,
    isFront: true,
    isSimulated: false,
    /** Called when the camera is lost, before a camera is opened again. */
    onCameraLost: () => {},
    /** Pauses drawing while the picture is not visible. */
    isPaused: false,
    stream,
    /** Opens the front or back camera, or the test picture if that fails. Resolves to false if the user refuses. */
    async open(isFront = true) {
      const turn = ++openCount
      // Phones allow one camera at a time. The last frame stays visible meanwhile, since a closed camera would show
      // black.
      scene?.close()
      scene = null
      const next = await withPermission('android.permission.CAMERA', () =>
        openCamera(isFront, reopenCamera),
      ).catch((error) =>
        isRefusal(error) ? null : import('./testPicture').then(({ testPicture }) => testPicture()),
      )
      if (isClosed || turn !== openCount) return (next?.close(), true)
      if (!next) return false
      scene = next
      stage.isFront = isFront
      stage.isSimulated = next.isSimulated
      updateMirror()
      return true
    },
    async openMicrophone(): Promise<'open' | 'refused' | 'missing'> {
      try {
        const given = await withPermission('android.permission.RECORD_AUDIO', () =>
          navigator.mediaDevices.getUserMedia({ audio: { echoCancellation: true, noiseSuppression: true } }),
        )
        if (isClosed) given.getTracks().forEach((track) => track.stop())
        else audio.createMediaStreamSource((microphone = given)).connect(voice)
        return 'open'
      } catch (error) {
        return isRefusal(error) ? 'refused' : 'missing'
      }
    },
    /** A soft tone each second, as a replacement for the microphone. */
    playTone() {
      const tone = audio.createOscillator()
      const loudness = audio.createGain()
      const pulse = audio.createOscillator()
      const depth = audio.createGain()
      tone.frequency.value = 440
      pulse.frequency.value = 1
      loudness.gain.value = depth.gain.value = 0.04
      pulse.connect(depth).connect(loudness.gain)
      tone.connect(loudness).connect(voice)
      tone.start()
      pulse.start()
    },
    setMicrophoneOn(isOn: boolean) {
      voice.gain.value = isOn ? 1 : 0
    },
    /**
     * Shows a still picture while the anchor is away. A timer draws it, because a hidden page gets no animation frames.
     */
    setAway(isAway: boolean) {
      clearInterval(awayTimer)
      awayTimer = 0
      if (isAway) {
        drawAwayPicture()
        awayTimer = setInterval(() => effects?.draw(awayPicture, NO_EFFECTS), 1000 / FRAME_RATE)
      }
      updateMirror()
    },
    /** Starts the sound. Browsers allow that only after a tap, and it has to happen before a recording starts. */
    wake: () => audio.resume(),
    close() {
      if (isClosed) return
      isClosed = true
      cancelAnimationFrame(timer)
      clearInterval(awayTimer)
      scene?.close()
      microphone?.getTracks().forEach((track) => track.stop())
      void audio.close()
      effects?.close()
    },
  }
  timer = requestAnimationFrame(drawFrame)
  return stage
}

export type Stage = ReturnType<typeof createStage>
