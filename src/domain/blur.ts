/** Pixels row by row, four bytes each, like `ImageData`. */
export interface Pixels {
  width: number
  height: number
  data: Uint8ClampedArray
}

/**
 * Blurs in one direction: `count` lines of `length` pixels. `gap` and `step` are the bytes from line to line and from
 * pixel to pixel.
 */
function blurLines(
  data: Uint8ClampedArray,
  weights: number[],
  count: number,
  gap: number,
  length: number,
  step: number,
) {
  const radius = (weights.length - 1) / 2
  const source = data.slice()
  for (let line = 0; line < count; line++) {
    for (let at = 0; at < length; at++) {
      const first = Math.max(0, at - radius)
      const last = Math.min(length - 1, at + radius)
      let [red, green, blue, alpha, sum] = [0, 0, 0, 0, 0]
      for (let near = first; near <= last; near++) {
        const weight = weights[near - at + radius]!
        const from = line * gap + near * step
        red += source[from]! * weight
        green += source[from + 1]! * weight
        blue += source[from + 2]! * weight
        alpha += source[from + 3]! * weight
        sum += weight
      }
      const to = line * gap + at * step
      // Divide by the weights in use: an edge pixel has fewer neighbours and would become too dark.
      data[to] = red / sum
      data[to + 1] = green / sum
      data[to + 2] = blue / sum
      data[to + 3] = alpha / sum
    }
  }
}

/** Blurs the picture in place. */
export function gaussBlur<Picture extends Pixels>(picture: Picture, sigma: number): Picture {
  const { width, height, data } = picture
  const radius = Math.floor(3 * sigma)
  if (radius < 1) return picture
  const deviation = radius / 3
  const weights = Array.from({ length: 2 * radius + 1 }, (_, index) =>
    Math.exp(-((index - radius) ** 2) / (2 * deviation ** 2)),
  )
  blurLines(data, weights, height, width * 4, width, 4)
  blurLines(data, weights, width, 4, height, width * 4)
  return picture
}
