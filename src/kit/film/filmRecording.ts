const TYPES = [
  'video/mp4;codecs=avc1.42E01F,mp4a.40.2',
  'video/mp4;codecs=avc1.42E01F,opus',
  'video/mp4',
  'video/webm;codecs=vp8,opus',
  'video/webm',
]

export const recordingType = () => TYPES.find((type) => MediaRecorder.isTypeSupported(type))

export const VIDEO_BITRATE = 6_000_000

export interface RecordedFilm {
  film: Blob
  seconds: number
}

/** Resolves when the recording has started. */
export async function startFilmRecording(stream: MediaStream) {
  const options = {
    mimeType: recordingType(),
    videoBitsPerSecond: VIDEO_BITRATE,
    audioBitsPerSecond: 128_000,
    // One key frame per second, so that pictures for the cover are found quickly.
    videoKeyFrameIntervalDuration: 1000,
  }
  const recorder = new MediaRecorder(stream, options)
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => data.size && parts.push(data)
  await new Promise((done, fail) => {
    recorder.onstart = done
    recorder.onerror = fail
    recorder.start(1000)
  })
  const startedAt = performance.now()
  const seconds = () => (performance.now() - startedAt) / 1000
  return {
    seconds,
    async stop(): Promise<RecordedFilm> {
      const length = seconds()
      await new Promise((done) => {
        recorder.onstop = done
        if (recorder.state === 'inactive') done(null)
        else recorder.stop()
      })
      return { film: new Blob(parts, { type: recorder.mimeType.split(';')[0] }), seconds: length }
    },
  }
}

export type FilmRecording = Awaited<ReturnType<typeof startFilmRecording>>
