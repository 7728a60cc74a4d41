const LONGEST_TEXT = 20_000
const DEEPEST = 10

/**
 * Whether a value from outside can be read without a surprise: a record that brings its own `toString` breaks
 * whoever makes a text or a number of it, and a text without end would be kept as it is.
 */
export function isSound(value: unknown, depth = 0): boolean {
  if (typeof value === 'string') return value.length <= LONGEST_TEXT
  if (typeof value !== 'object' || !value) return true
  if (depth > DEEPEST || Object.hasOwn(value, 'toString') || Object.hasOwn(value, 'valueOf')) return false
  return Object.values(value).every((one) => isSound(one, depth + 1))
}
