/**
 * Rounds a number to `digits` decimals. An exact half is rounded up, but 1.005 becomes 1, because its binary value is
 * slightly lower.
 */
export function countFloat(value: number, digits: number) {
  const scale = 10 ** digits
  return Math.round(value * scale) / scale
}

/** Formats a number with at least `digits` and at most two decimals. Returns 0 if the value is not a number. */
export function toDecimal2(value: unknown, digits = 2): string | 0 {
  const number = parseFloat(String(value))
  if (Number.isNaN(number)) return 0
  const [whole, decimals = ''] = String(countFloat(number, 2)).split('.')
  return `${whole}.${decimals.padEnd(digits, '0')}`
}

/** Formats a number with two decimals. A text stays as it is. */
export function toFixedFunc<Value>(value: Value): Value | string {
  return typeof value === 'number' ? value.toFixed(2) : value
}

/** Pads with zeros but never shortens: a countdown can have more than 99 hours. */
export function PrefixInteger(number: number, width: number) {
  return String(number).padStart(width, '0')
}

export const twoDigits = (value: number) => PrefixInteger(value, 2)
