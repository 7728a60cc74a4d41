import { previewImage } from '@/kit/preview'
import { jumpHttp } from './picture'

/** Shows pictures of the server in full size. */
export function previewPictures(paths: readonly string[], index = 0) {
  void previewImage(
    paths.map((path) => jumpHttp(path)),
    index,
  )
}
