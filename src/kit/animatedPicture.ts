type Bytes = Uint8Array<ArrayBuffer>

/**
 * How files are divided into chunks, by the first characters of the file. Each chunk begins with its length and its
 * name, in either order.
 */
const formats = {
  RIFF: {
    type: 'image/webp',
    first: 12,
    name: 0,
    lengthAt: (view: DataView, at: number) => 8 + Math.ceil(view.getUint32(at + 4, true) / 2) * 2,
    /** Chunk that only animated pictures have. */
    animationChunk: 'ANIM',
    /** Chunks in which cameras and programs describe the place, the phone and its owner. */
    metadataChunks: ['EXIF', 'XMP '],
  },
  '\x89PNG': {
    type: 'image/png',
    first: 8,
    name: 4,
    lengthAt: (view: DataView, at: number) => 12 + view.getUint32(at),
    animationChunk: 'acTL',
    metadataChunks: ['eXIf', 'tEXt', 'zTXt', 'iTXt'],
  },
}

/** Flags in the header of a WebP file that announce metadata chunks. */
const METADATA_FLAGS = 0x0c

const textAt = (bytes: Bytes, at: number) => String.fromCharCode(...bytes.subarray(at, at + 4))

/**
 * Returns an animated WebP or PNG without its metadata, which may say where it was taken, and a GIF unchanged. Returns
 * null for other pictures: they are redrawn, which would stop an animation. The type is that of the content, because
 * browsers take it from the name of the file.
 */
export function cleanAnimatedPicture(file: Bytes): Blob | null {
  const kind = textAt(file, 0)
  // Cameras do not save GIFs, so these hardly ever contain a place.
  if (kind === 'GIF8') return new Blob([file], { type: 'image/gif' })
  const format = formats[kind as keyof typeof formats] as (typeof formats)['RIFF'] | undefined
  if (!format) return null
  const view = new DataView(file.buffer, file.byteOffset, file.length)
  const chunks: Bytes[] = []
  for (let at = format.first; at + 8 <= file.length;) {
    const end = at + format.lengthAt(view, at)
    chunks.push(file.subarray(at, end))
    at = end
  }
  const nameOf = (chunk: Bytes) => textAt(chunk, format.name)
  if (!chunks.some((chunk) => nameOf(chunk) === format.animationChunk)) return null
  const head = file.slice(0, format.first)
  const kept = chunks.filter((chunk) => !format.metadataChunks.includes(nameOf(chunk)))
  if (kind === 'RIFF') {
    const length = kept.reduce((sum, chunk) => sum + chunk.length, head.length - 8)
    new DataView(head.buffer).setUint32(4, length, true)
    kept[0] = kept[0]!.slice()
    kept[0][8]! &= ~METADATA_FLAGS
  }
  return new Blob([head, ...kept], { type: format.type })
}
