import { get } from './method'

/** Media: the upload of one file and the video-upload authorisation. */
export const images = {
  /** Where a film may be sent to, if it may. `isRefresh` 1: the same film once more, `videoId`. */
  'images.video_uploader': get<
    { isRefresh: 1 | 2; title: string; fileName: string; videoId?: string },
    { VideoId?: string; UploadAuth?: string; UploadAddress?: string }
  >({ acts: true }),
}
