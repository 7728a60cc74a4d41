import { responsiveAttributes, RESIZE } from '@/domain/picture'
import { imgUrl } from '../settings'

/**
 * Returns the full address of a server picture. With a width, the image host scales it. An address that already
 * contains a width stays as it is.
 */
export function jumpHttp<Path extends string | null | undefined>(path: Path, width?: number): Path | string {
  if (!path || path.includes(RESIZE)) return path
  const address = /^http/i.test(path) ? path : imgUrl + path
  return width ? `${address}${RESIZE}${width}` : address
}

const SHARE_SIZES = { mini: '500/crop,x_0,y_0,w_500,h_400', h5: '150', plain: '500' }

export function shareImg(url: string, kind: keyof typeof SHARE_SIZES = 'mini') {
  return url && url.split('?x-oss-process=image')[0] + RESIZE + SHARE_SIZES[kind]
}

/** `responsiveAttributes` explains the width. */
export function imageSource(path: string, width?: number) {
  const src = jumpHttp(path, width)
  return width && src !== path ? { ...responsiveAttributes(jumpHttp(path), width), src } : { src }
}
