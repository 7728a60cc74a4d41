/** How a picture's address asks the image host for a width. */
export const RESIZE = '?x-oss-process=image/resize,w_'

/** Screens differ in how fine they are. A few steps will do: each is a picture of its own for the host. */
const STEPS = [1, 1.5, 2]
/** Nobody misses the last eighth of the pixels, and the next step has half as many bytes again. */
const ENOUGH = 0.87
/** The phone's screen is 750 rpx wide, on a wide window 480 px. */
const SCREEN = 750
const WIDEST = 480

/**
 * The attributes of an image from which the browser takes the rendition that fits its screen. `width` is meant for a
 * screen of 750 px.
 */
export function renditions(address: string, width: number) {
  const share = (width / SCREEN) * ENOUGH
  return {
    srcset: STEPS.map((step) => Math.round(width * step))
      .map((px) => `${address.replaceAll(' ', '%20')}${RESIZE}${px} ${px}w`)
      .join(', '),
    sizes: `min(${+(share * 100).toFixed(2)}vw, ${+(share * WIDEST).toFixed(2)}px)`,
  }
}

/** The size that an address tells before its ending, as in "teapot.750x940.svg". Nobody has to wait for the picture then. */
export function sizeIn(address: string) {
  const [, width, height] = /\.(\d+)x(\d+)(\.\w+)?(\?|$)/.exec(address) ?? []
  return width && height ? { width: Number(width), height: Number(height) } : null
}
