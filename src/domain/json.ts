/** A record that comes as JSON text from outside; whatever else the text says is an empty one. */
export function parseRecord(text: unknown): Record<string, unknown> {
  try {
    const record: unknown = JSON.parse(String(text))
    return typeof record === 'object' && record ? (record as Record<string, unknown>) : {}
  } catch {
    return {}
  }
}

/** A list that a server sends as JSON text. One badly written text must not cost the rest of its record. */
export function readList<Entry>(text: string | undefined): Entry[] {
  try {
    const list = JSON.parse(text || '[]')
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}
