import { renditions, RESIZE } from '@/domain/picture'
import { imgUrl } from '../settings'

/** Full address of a server picture, scaled by the image host when a width is given. */
export function jumpHttp<Path extends string | null | undefined>(path: Path, width?: number): Path | string {
  if (!path || path.includes(RESIZE)) return path
  const address = /^http/i.test(path) ? path : imgUrl + path
  return width ? `${address}${RESIZE}${width}` : address
}

/** What an image needs to show a server picture: see `renditions` for the width. */
export function imageSource(path: string, width?: number) {
  const src = jumpHttp(path, width)
  return width && src !== path ? { ...renditions(jumpHttp(path), width), src } : { src }
}
