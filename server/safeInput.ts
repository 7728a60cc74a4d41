const MAX_TEXT_LENGTH = 20_000
const MAX_DEPTH = 10
/** Maximum number of values in one request. An order of 100 lines has at most about 1800. */
const MAX_VALUES = 3000

/**
 * Whether a value from a request is safe to read. A record with its own `toString` would break every conversion to text
 * or number, a very long text could be saved, and a very long list could be converted to text for each record that it
 * is compared with.
 */
export function isSafeInput(value: unknown): boolean {
  let count = 0
  const isSafe = (one: unknown, depth: number): boolean => {
    if (++count > MAX_VALUES) return false
    if (typeof one === 'string') return one.length <= MAX_TEXT_LENGTH
    if (typeof one !== 'object' || !one) return true
    if (depth > MAX_DEPTH || Object.hasOwn(one, 'toString') || Object.hasOwn(one, 'valueOf')) return false
    if (!Object.values(one).every((part) => isSafe(part, depth + 1))) return false
    // The limit for texts also applies to a list as a whole: a handler that expects a number or a text may convert the
    // list to one text.
    return !Array.isArray(one) || String(one).length <= MAX_TEXT_LENGTH
  }
  return isSafe(value, 0)
}
