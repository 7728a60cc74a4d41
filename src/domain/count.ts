/** Formats a count, such as likes or fans. From 10000 on with the unit "w" (ten thousand): "1.23w". */
export function digitsNum(count: number) {
  return count > 9999 ? `${Math.round(count / 100) / 100}w` : String(count)
}

/** Like `digitsNum`, but rounded down: 12399 is "1.23w". */
export function liveCount(count = 0) {
  return count > 9999 ? `${Math.floor(count / 100) / 100}w` : String(count)
}

const UNITS = ['B', 'KB', 'MB', 'GB']

/** Formats a number of bytes: "36.42MB". */
export function sizeText(bytes: number) {
  const unit = bytes < 1 ? 0 : Math.min(UNITS.length - 1, Math.floor(Math.log2(bytes) / 10))
  return (unit ? (bytes / 1024 ** unit).toFixed(2) : Math.max(0, bytes)) + UNITS[unit]!
}

export const withCommas = (count = 0) => String(count).replace(/\B(?=(\d{3})+$)/g, ',')
