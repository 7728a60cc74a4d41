const LONGEST_TEXT = 20_000
const DEEPEST = 10
/** An order of a hundred lines has half as many. */
const MOST_VALUES = 3000

/**
 * Whether a value from outside can be read without a surprise: a record that brings its own `toString` breaks
 * whoever makes a text or a number of it, a text without end would be kept as it is, and a list without end would be
 * made a text for each record that it is compared with.
 */
export function isSafeInput(value: unknown): boolean {
  let count = 0
  const isFine = (one: unknown, depth: number): boolean => {
    if (++count > MOST_VALUES) return false
    if (typeof one === 'string') return one.length <= LONGEST_TEXT
    if (typeof one !== 'object' || !one) return true
    if (depth > DEEPEST || Object.hasOwn(one, 'toString') || Object.hasOwn(one, 'valueOf')) return false
    if (!Object.values(one).every((part) => isFine(part, depth + 1))) return false
    // Read as a number or a text, a list is all of its texts in one.
    return !Array.isArray(one) || String(one).length <= LONGEST_TEXT
  }
  return isFine(value, 0)
}
