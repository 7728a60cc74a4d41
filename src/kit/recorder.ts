export interface Recording {
  /** Resolves to the local address of the recording. */
  stop(): Promise<string>
  cancel(): void
}

/** Milliseconds between two measurements of the volume. */
const LEVEL_INTERVAL = 120
/** Amplitude that counts as full volume. */
const FULL_VOLUME = 0.25

/** Records the microphone. `onLevel` gets the volume, from 0 to 1. Rejects if the microphone cannot be used. */
export async function startRecording(onLevel: (level: number) => void): Promise<Recording> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  const recorder = new MediaRecorder(stream)
  const chunks: Blob[] = []
  recorder.ondataavailable = ({ data }) => chunks.push(data)
  recorder.start()

  const context = new AudioContext()
  const analyser = context.createAnalyser()
  context.createMediaStreamSource(stream).connect(analyser)
  const samples = new Float32Array(analyser.fftSize)
  const levelTimer = setInterval(() => {
    analyser.getFloatTimeDomainData(samples)
    const power = samples.reduce((total, one) => total + one * one, 0) / samples.length
    onLevel(Math.min(1, Math.sqrt(power) / FULL_VOLUME))
  }, LEVEL_INTERVAL)

  function end() {
    clearInterval(levelTimer)
    void context.close()
    if (recorder.state !== 'inactive') recorder.stop()
    stream.getTracks().forEach((track) => track.stop())
  }
  return {
    cancel: end,
    stop: () =>
      new Promise((done) => {
        recorder.onstop = () => {
          // Servers expect the type without its codec.
          const type = recorder.mimeType.split(';')[0]
          done(URL.createObjectURL(new Blob(chunks, { type })))
        }
        end()
      }),
  }
}
