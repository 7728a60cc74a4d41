/** Reads a record that may be sent as JSON text. Anything else becomes an empty record. */
export function parseRecord<Shape extends object = Record<string, unknown>>(value: unknown): Partial<Shape> {
  try {
    const record: unknown = typeof value === 'string' ? JSON.parse(value) : value
    return typeof record === 'object' && record ? record : {}
  } catch {
    return {}
  }
}

/**
 * Reads a list that the server may send as JSON text. A malformed text becomes an empty list, so that the rest of its
 * record can still be used.
 */
export function readList<Entry>(value: Entry[] | string | undefined): Entry[] {
  try {
    const list = typeof value === 'string' ? JSON.parse(value) : value
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}
