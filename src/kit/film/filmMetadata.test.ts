import { expect, test } from 'vitest'
import { removeMetadata } from './filmMetadata'

function box(name: string, ...content: (Buffer | string)[]) {
  const body = Buffer.concat(content.map((part) => Buffer.from(part)))
  const head = Buffer.alloc(8)
  head.writeUInt32BE(8 + body.length)
  head.write(name, 4, 'latin1')
  return Buffer.concat([head, body])
}

/** A box with its size in 64 bits, as films of more than 4 GB have it. */
function longBox(name: string, content: string) {
  const head = Buffer.alloc(16)
  head.writeUInt32BE(1)
  head.write(name, 4)
  head.writeBigUInt64BE(BigInt(16 + content.length), 8)
  return Buffer.concat([head, Buffer.from(content)])
}

const PLACE = '+31.2304+121.4737/'
const frames = box('mdat', 'frames with the words udta and meta')
const metadata = {
  android: box('udta', box('\xa9xyz', PLACE)),
  iphone: box('meta', box('keys', 'com.apple.quicktime.location.ISO6709'), box('ilst', PLACE)),
  editor: box('uuid', `<exif:GPSLatitude>${PLACE}`),
}
const emptyBox = ({ length }: Buffer) => box('free', Buffer.alloc(length - 8))

/** An index with metadata for the whole film and for a track. */
const index = ({ android, iphone, editor } = metadata) =>
  box(
    'moov',
    box('mvhd', '1'),
    box('trak', box('tkhd', '2'), iphone, box('mdia', '3'), android),
    iphone,
    android,
    editor,
  )
const cleanIndex = index({
  android: emptyBox(metadata.android),
  iphone: emptyBox(metadata.iphone),
  editor: emptyBox(metadata.editor),
})

test.each([
  ['at the start', [box('ftyp', 'mp42'), index(), frames], [box('ftyp', 'mp42'), cleanIndex, frames]],
  [
    'at the end, after long frames',
    [box('ftyp', 'qt  '), box('wide'), longBox('mdat', 'frames'), index()],
    [box('ftyp', 'qt  '), box('wide'), longBox('mdat', 'frames'), cleanIndex],
  ],
  ['beside the index', [frames, metadata.editor], [frames, emptyBox(metadata.editor)]],
  [
    'of a film that has no boxes',
    [Buffer.from('\x1aE\xdf\xa3', 'latin1')],
    [Buffer.from('\x1aE\xdf\xa3', 'latin1')],
  ],
])('zeros replace the metadata %s, and nothing else changes', async (_, film, clean) => {
  const made = await removeMetadata(new Blob(film, { type: 'video/mp4' }))
  expect(made.type).toBe('video/mp4')
  expect(Buffer.from(await made.arrayBuffer())).toEqual(Buffer.concat(clean))
})
