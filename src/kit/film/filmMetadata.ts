/** Boxes of a film in which phones and editors save the place, the phone and its owner. */
const METADATA_BOXES = ['udta', 'meta', 'uuid']
/** Boxes that can contain them. */
const CONTAINERS = ['moov', 'trak']

/**
 * Empties the metadata boxes of an MP4 or MOV film, which can contain the place where it was taken. Zeros replace their
 * content, so that nothing moves: the index of a film contains the positions of its frames in the file.
 */
export async function removeMetadata(film: Blob): Promise<Blob> {
  const parts: BlobPart[] = []
  let copied = 0
  async function searchBoxes(start: number, end: number) {
    for (let at = start; at + 8 <= end;) {
      const head = new DataView(await film.slice(at, at + 16).arrayBuffer())
      const name = await film.slice(at + 4, at + 8).text()
      let size = head.getUint32(0)
      const content = at + (size === 1 ? 16 : 8)
      if (size === 1) size = Number(head.getBigUint64(8))
      // The last box of a file can leave out its size.
      const next = size ? Math.min(at + size, end) : end
      if (next < content) return
      if (CONTAINERS.includes(name)) await searchBoxes(content, next)
      if (METADATA_BOXES.includes(name)) {
        parts.push(
          film.slice(copied, at + 4),
          'free',
          film.slice(at + 8, content),
          new Uint8Array(next - content),
        )
        copied = next
      }
      at = next
    }
  }
  await searchBoxes(0, film.size)
  return new Blob([...parts, film.slice(copied)], { type: film.type })
}
