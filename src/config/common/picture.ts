import { imgUrl } from '../settings'

export const RESIZE = '?x-oss-process=image/resize,w_'

/** Full address of a server picture, scaled by the image host when a width is given. */
export function jumpHttp<Path extends string | null | undefined>(path: Path, width?: number): Path | string {
  if (!path || path.includes(RESIZE)) return path
  const address = /^http/i.test(path) ? path : imgUrl + path
  return width ? `${address}${RESIZE}${width}` : address
}
