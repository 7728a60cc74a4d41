import { get } from './method'

/** Media: the upload of one file and the video-upload authorisation. */
export const images = {
  'images.video_uploader': get(),
}
