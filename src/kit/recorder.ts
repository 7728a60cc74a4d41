export interface Recording {
  /** Gives the local address of what was recorded. */
  stop(): Promise<string>
  /** Forgets it. */
  cancel(): void
}

/** So often the loudness is told. */
const PACE = 120
/** Of quiet speech; louder voices reach 1. */
const LOUD = 0.25

/** Listens to the microphone from now on. `heard` is told how loud it is, from 0 to 1. Fails when it may not. */
export async function startRecording(heard: (level: number) => void): Promise<Recording> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  const recorder = new MediaRecorder(stream)
  const chunks: Blob[] = []
  recorder.ondataavailable = ({ data }) => chunks.push(data)
  recorder.start()

  const context = new AudioContext()
  const analyser = context.createAnalyser()
  context.createMediaStreamSource(stream).connect(analyser)
  const samples = new Float32Array(analyser.fftSize)
  const listening = setInterval(() => {
    analyser.getFloatTimeDomainData(samples)
    const power = samples.reduce((total, one) => total + one * one, 0) / samples.length
    heard(Math.min(1, Math.sqrt(power) / LOUD))
  }, PACE)

  function end() {
    clearInterval(listening)
    void context.close()
    if (recorder.state !== 'inactive') recorder.stop()
    stream.getTracks().forEach((track) => track.stop())
  }
  return {
    cancel: end,
    stop: () =>
      new Promise((done) => {
        recorder.onstop = () => {
          // Servers know files by the plain type, without its codec.
          const type = recorder.mimeType.split(';')[0]
          done(URL.createObjectURL(new Blob(chunks, { type })))
        }
        end()
      }),
  }
}
