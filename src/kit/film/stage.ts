import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { isRefusal, withPermission } from '../permissions'
import { createEffects, type Source } from './effects'

const RATE = 25

export interface Scene {
  /** There is no camera: a test picture replaces it. */
  isSimulated: boolean
  source: Source
  /** Called before each frame. */
  draw?(now: number): void
  close(): void
}

async function camera(isFront: boolean, lost: () => void): Promise<Scene> {
  const video = {
    facingMode: isFront ? 'user' : 'environment',
    width: { ideal: 1280 },
    height: { ideal: 720 },
    frameRate: { ideal: 30 },
  }
  const stream = await navigator.mediaDevices.getUserMedia({ video })
  const track = stream.getVideoTracks()[0]!
  track.onended = lost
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

  const curtain = Object.assign(document.createElement('canvas'), { width: 360, height: 640 })

  let scene: Scene | null = null
  let microphone: MediaStream | null = null
  let isClosed = false
  let opened = 0
  let timer = 0
  let due = 0
  let away: ReturnType<typeof setInterval> | 0 = 0

  function show(now: number) {
    timer = requestAnimationFrame(show)
    if (now < due || stage.isResting || away) return
    due = Math.max(due + 1000 / RATE, now - 20)
    scene?.draw?.(now)
    effects?.draw(scene && scene.source, stage.look)
  }

  /** Users expect to see themselves as in a mirror. The stream is not mirrored, so that viewers can read text. */
  function mirror() {
    canvas.style.scale = stage.isFront && !stage.isSimulated && !away ? '-1 1' : ''
  }

  function drawCurtain() {
    const { width, height } = curtain
    const sheet = curtain.getContext('2d')!
    // Draws the frame again, because the canvas keeps its content only until the browser has shown it.
    effects?.draw(scene && scene.source, stage.look)
    sheet.filter = 'blur(14px) brightness(0.55)'
    sheet.drawImage(canvas, -20, -20, width + 40, height + 40)
    sheet.filter = 'none'
    sheet.fillStyle = '#fff'
    sheet.font = '24px sans-serif'
    sheet.textAlign = 'center'
    sheet.fillText('主播暂时离开', width / 2, height * 0.42)
  }

  /** Another app has taken the camera, or it was unplugged. */
  function lost() {
    stage.cut()
    void stage.open(stage.isFront)
  }

  const stage = {
    /** Can be changed at any time. The next frame shows it. */
    look: NO_EFFECTS as Readonly<Look>,
    isFront: true,
    isSimulated: false,
    /** Called when the camera is lost. The picture that follows comes from another one. */
    cut: () => {},
    /** Pauses drawing while the picture is not visible. */
    isResting: false,
    stream,
    /** Opens the front or back camera, or the test picture if there is none. Resolves to false if the user refuses. */
    async open(isFront = true) {
      const turn = ++opened
      // Phones allow one camera at a time. The last frame stays visible meanwhile, since a closed camera would show
      // black.
      scene?.close()
      scene = null
      const next = await withPermission('android.permission.CAMERA', () => camera(isFront, lost)).catch(
        (error) =>
          isRefusal(error) ? null : import('./testPicture').then(({ testPicture }) => testPicture()),
      )
      if (isClosed || turn !== opened) return (next?.close(), true)
      if (!next) return false
      scene = next
      stage.isFront = isFront
      stage.isSimulated = next.isSimulated
      mirror()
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
    /** Mutes or unmutes the microphone. */
    setVoice(isHeard: boolean) {
      voice.gain.value = isHeard ? 1 : 0
    },
    /**
     * Shows a still picture while the anchor is away. A timer draws it, because a hidden page gets no animation frames.
     */
    setAway(isAway: boolean) {
      clearInterval(away)
      away = 0
      if (isAway) {
        drawCurtain()
        away = setInterval(() => effects?.draw(curtain, NO_EFFECTS), 1000 / RATE)
      }
      mirror()
    },
    /** Starts the sound. Browsers allow that only within a tap, and it has to happen before a recording starts. */
    wake: () => audio.resume(),
    close() {
      if (isClosed) return
      isClosed = true
      cancelAnimationFrame(timer)
      clearInterval(away)
      scene?.close()
      microphone?.getTracks().forEach((track) => track.stop())
      void audio.close()
      effects?.close()
    },
  }
  timer = requestAnimationFrame(show)
  return stage
}

export type Stage = ReturnType<typeof createStage>
