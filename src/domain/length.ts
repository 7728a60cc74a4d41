/**
 * Converts a length for an inline style. Numbers are in rpx, 1/750 of the app's width; texts can have any unit. In
 * style sheets the build converts rpx in the same way.
 */
export function cssLength(length: number | string) {
  const text = String(length)
  return /^-?[\d.]+(rpx|upx)?$/.test(text) ? `${+(parseFloat(text) / 100).toFixed(4)}rem` : text
}
