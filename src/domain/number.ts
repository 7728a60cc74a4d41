/** Rounds an amount to what is shown. An exact half goes up; 1.005 is stored below its half and gives 1. */
export function countFloat(value: number, digits: number) {
  const scale = 10 ** digits
  return Math.round(value * scale) / scale
}

/** An amount for the eye, with at least `digits` decimals and at most two. What is no number shows as 0. */
export function toDecimal2(value: unknown, digits = 2): string | 0 {
  const number = parseFloat(String(value))
  if (Number.isNaN(number)) return 0
  const [whole, decimals = ''] = String(countFloat(number, 2)).split('.')
  return `${whole}.${decimals.padEnd(digits, '0')}`
}

/** Two decimals for a number; text that a server already formatted stays as it is. */
export function toFixedFunc<Value>(value: Value): Value | string {
  return typeof value === 'number' ? value.toFixed(2) : value
}

/** Pads with zeros and never cuts: a countdown may run for more than 99 hours. */
export function PrefixInteger(number: number, width: number) {
  return String(number).padStart(width, '0')
}
