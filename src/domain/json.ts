/** Parses a record from JSON text. An unreadable text becomes an empty record. */
export function parseRecord(text: unknown): Record<string, unknown> {
  try {
    const record: unknown = JSON.parse(String(text))
    return typeof record === 'object' && record ? (record as Record<string, unknown>) : {}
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
