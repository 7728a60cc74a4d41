const LONGEST_TEXT = 20_000
const DEEPEST = 10
/** Maximum number of values in one request. An order of 100 lines has about 1500. */
const MOST_VALUES = 3000

/**
 * Whether a value from a request is safe to read. A record with its own `toString` would break every conversion to text
 * or number, a very long text would be saved, and a very long list would be converted to text for each record that it
 * is compared with.
 */
export function isSafeInput(value: unknown): boolean {
  let count = 0
  const isFine = (one: unknown, depth: number): boolean => {
    if (++count > MOST_VALUES) return false
    if (typeof one === 'string') return one.length <= LONGEST_TEXT
    if (typeof one !== 'object' || !one) return true
    if (depth > DEEPEST || Object.hasOwn(one, 'toString') || Object.hasOwn(one, 'valueOf')) return false
    if (!Object.values(one).every((part) => isFine(part, depth + 1))) return false
    // The limit for texts also applies to a list as a whole: if a handler expects a number or a text, the list is
    // converted to one text.
    return !Array.isArray(one) || String(one).length <= LONGEST_TEXT
  }
  return isFine(value, 0)
}
