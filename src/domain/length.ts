/**
 * A length for an inline style. Numbers are in rpx, 1/750 of the phone's width; texts may carry any unit.
 * Stylesheets write rpx as it stands: the build turns it into the same unit.
 */
export function cssLength(length: number | string) {
  const text = String(length)
  return /^-?[\d.]+(rpx|upx)?$/.test(text) ? `${+(parseFloat(text) / 100).toFixed(4)}rem` : text
}
