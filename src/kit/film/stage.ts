import { NO_EFFECTS, type Look } from '@/domain/film/look'
import { isRefusal, withPermission } from '../permissions'
import { createEffects, type Source } from './effects'

/** Pictures a second. */
const RATE = 25

export interface Scene {
  /** Nothing to film with: a picture of our own takes its place. */
  isSimulated: boolean
  source: Source
  /** Called before each picture. */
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
 * Where films and live rooms are made: camera and microphone go in, a picture with beauty and filter is drawn on the
 * canvas, and `stream` carries both in two tracks that never change, whatever camera is open. The canvas must keep its
 * size while something records.
 */
export function createStage(canvas: HTMLCanvasElement) {
  const effects = createEffects(canvas)
  const audio = new AudioContext()
  const sound = audio.createMediaStreamDestination()
  // Some recorders write no sound track while nothing sounds.
  const silence = audio.createConstantSource()
  silence.offset.value = 0
  silence.connect(sound)
  silence.start()
  const voice = audio.createGain()
  voice.connect(sound)
  // Asked for a rate, browsers lose every third picture: we draw at ours.
  const stream = new MediaStream([...canvas.captureStream().getTracks(), ...sound.stream.getTracks()])

  /** What is shown while nobody stands before the camera. */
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

  /** People know themselves from the mirror; whoever watches has to read what they hold up. */
  function mirror() {
    canvas.style.scale = stage.isFront && !stage.isSimulated && !away ? '-1 1' : ''
  }

  function drawCurtain() {
    const { width, height } = curtain
    const sheet = curtain.getContext('2d')!
    // The canvas holds its picture only until the browser shows it.
    effects?.draw(scene && scene.source, stage.look)
    sheet.filter = 'blur(14px) brightness(0.55)'
    sheet.drawImage(canvas, -20, -20, width + 40, height + 40)
    sheet.filter = 'none'
    sheet.fillStyle = '#fff'
    sheet.font = '24px sans-serif'
    sheet.textAlign = 'center'
    sheet.fillText('主播暂时离开', width / 2, height * 0.42)
  }

  /** Another app, or a pulled plug, has taken the camera away. */
  function lost() {
    stage.cut()
    void stage.open(stage.isFront)
  }

  const stage = {
    /** May be changed at any time; the next picture shows it. */
    look: NO_EFFECTS as Readonly<Look>,
    isFront: true,
    isSimulated: false,
    /** Called when the picture ends by itself: what comes after it is another one. */
    cut: () => {},
    /** Draws nothing: nobody sees it. */
    isResting: false,
    stream,
    /** Opens the camera on this side, or the test picture where there is none. False: the user refuses it. */
    async open(isFront = true) {
      const turn = ++opened
      // Phones allow one camera at a time. The last picture stands meanwhile: a closed one would give black.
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
    /** What is made stays silent without one. */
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
    /** A soft tone each second, where there is nothing to hear. */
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
    /** What is said is heard, or not. */
    setVoice(isHeard: boolean) {
      voice.gain.value = isHeard ? 1 : 0
    },
    /** Draws a still picture that says so. A page that nobody sees gets no frames: a clock takes their place. */
    setAway(isAway: boolean) {
      clearInterval(away)
      away = 0
      if (isAway) {
        drawCurtain()
        away = setInterval(() => effects?.draw(curtain, NO_EFFECTS), 1000 / RATE)
      }
      mirror()
    },
    /** Sound runs only after a tap: call it within one, before anything is recorded. */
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
