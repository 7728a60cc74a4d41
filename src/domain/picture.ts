/** Query of a picture's address that requests a width from the image server. */
export const RESIZE = '?x-oss-process=image/resize,w_'

/**
 * Widths to choose from, as multiples of the requested one. Only a few, because each one is another picture for the
 * image server.
 */
const STEPS = [1, 1.5, 2]
/**
 * Part of the real width that the browser is told, so that it does not load a larger picture for a difference that is
 * not visible.
 */
const PIXEL_SHARE = 0.87
/** Width of the app: 750 rpx on a phone, 480 px in a wide window. */
const SCREEN_WIDTH = 750
const MAX_WIDTH = 480

/** Attributes of an image that let the browser choose the size for its screen. `width` is for a screen of 750 px. */
export function responsiveAttributes(address: string, width: number) {
  const share = (width / SCREEN_WIDTH) * PIXEL_SHARE
  return {
    srcset: STEPS.map((step) => Math.round(width * step))
      .map((px) => `${address.replaceAll(' ', '%20')}${RESIZE}${px} ${px}w`)
      .join(', '),
    sizes: `min(${+(share * 100).toFixed(2)}vw, ${+(share * MAX_WIDTH).toFixed(2)}px)`,
  }
}

/**
 * Size that is part of a picture's name, as in "teapot.750x940.svg". With it the layout does not depend on loading the
 * picture.
 */
export function sizeInName(address: string) {
  const [, width, height] = /\.(\d+)x(\d+)(\.\w+)?(\?|$)/.exec(address) ?? []
  return width && height ? { width: Number(width), height: Number(height) } : null
}
