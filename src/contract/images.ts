import { get } from './method'

export const images = {
  /** Returns the upload address for a film. `isRefresh` 1: for another attempt to upload the film `videoId`. */
  'images.video_uploader': get<
    { isRefresh: 1 | 2; title: string; fileName: string; videoId?: string },
    { VideoId?: string; UploadAuth?: string; UploadAddress?: string }
  >({ acts: true }),
}
