import { box, childrenOf, inside, isLong, whole, words, type Box } from './boxes'
import { idOf, kindsOf, type Chunk, type Tracks } from './fragments'

/** The data of one track in a file: the position of each chunk, and the total length in ticks. */
interface Stored {
  chunks: (Omit<Chunk, 'offset'> & { at: number })[]
  length: number
}
export type Contents = Partial<Record<'vide' | 'soun', Stored>>

const table = (type: string, rows: number[], each = 1) => box(type, words([0, rows.length / each, ...rows]))

function sampleTable(head: Buffer, stsd: Box, { chunks }: Stored, hasKeys: boolean) {
  const lengths: number[] = []
  const sizes: number[] = []
  const keys: number[] = []
  const groups: number[] = []
  const places = Buffer.alloc(8 + chunks.length * 8)
  places.writeUInt32BE(chunks.length, 4)
  for (const [index, { at, samples }] of chunks.entries()) {
    if (groups.at(-2) !== samples.length) groups.push(index + 1, samples.length, 1)
    places.writeBigUInt64BE(BigInt(at), 8 + index * 8)
    for (const { length, size, isKey } of samples) {
      sizes.push(size)
      if (isKey) keys.push(sizes.length)
      if (lengths.at(-1) === length) lengths[lengths.length - 2]!++
      else lengths.push(1, length)
    }
  }
  return box(
    'stbl',
    head.subarray(stsd.at, stsd.end),
    table('stts', lengths, 2),
    ...(hasKeys ? [table('stss', keys)] : []),
    table('stsc', groups, 3),
    box('stsz', words([0, 0, sizes.length]), words(sizes)),
    box('co64', places),
  )
}

/** Creates the table of contents of a finished file from its first one and the list of all stored chunks. */
export function contentsTable(head: Buffer, tracks: Tracks, stored: Contents): Buffer {
  const moov = inside(head, whole(head), 'moov')
  const mvhd = inside(head, moov, 'mvhd')
  const rate = head.readUInt32BE(mvhd.at + (isLong(head, mvhd) ? 28 : 20))
  const seconds = Math.max(...kindsOf(tracks).map((kind) => (stored[kind]?.length ?? 0) / tracks[kind]!.rate))

  /**
   * Copies a record and sets its length. `short` and `long` are the positions of the length for 32-bit and 64-bit
   * dates.
   */
  function lasting(record: Box, short: number, long: number, ticks: number) {
    const copy = Buffer.from(head.subarray(record.at, record.end))
    if (isLong(head, record)) copy.writeBigUInt64BE(BigInt(ticks), long)
    else copy.writeUInt32BE(ticks, short)
    return copy
  }

  function rebuilt(parent: Box, kind?: 'vide' | 'soun'): Buffer {
    const parts = childrenOf(head, parent).flatMap((one): Buffer[] => {
      switch (one.type) {
        case 'mvex':
        case 'edts':
          return []
        case 'trak': {
          const id = idOf(head, inside(head, one, 'tkhd'))
          const own = kindsOf(tracks).find((name) => tracks[name]!.id === id)
          return own && stored[own] ? [rebuilt(one, own)] : []
        }
        case 'mdia':
        case 'minf':
          return [rebuilt(one, kind)]
        case 'stbl':
          return [sampleTable(head, inside(head, one, 'stsd'), stored[kind!]!, kind === 'vide')]
        case 'mvhd':
          return [lasting(one, 24, 32, Math.round(seconds * rate))]
        case 'tkhd':
          return [lasting(one, 28, 36, Math.round(seconds * rate))]
        case 'mdhd':
          return [lasting(one, 24, 32, stored[kind!]!.length)]
        default:
          return [head.subarray(one.at, one.end)]
      }
    })
    return box(parent.type, ...parts)
  }
  return rebuilt(moov)
}
