/** A record that comes as JSON text from outside; whatever else the text says is an empty one. */
export function parseRecord(text: unknown): Record<string, unknown> {
  try {
    const record: unknown = JSON.parse(String(text))
    return typeof record === 'object' && record ? (record as Record<string, unknown>) : {}
  } catch {
    return {}
  }
}

/** A list that a server may send as JSON text. One badly written text must not cost the rest of its record. */
export function readList<Entry>(told: Entry[] | string | undefined): Entry[] {
  try {
    const list = typeof told === 'string' ? JSON.parse(told) : told
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}
