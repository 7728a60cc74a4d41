/** A list that a server sends as JSON text. One badly written text must not cost the rest of its record. */
export function readList<Entry>(text: string | undefined): Entry[] {
  try {
    const list = JSON.parse(text || '[]')
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}
