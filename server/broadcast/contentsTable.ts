import { createBox, childrenOf, findBox, hasLongDates, fileBox, uint32List, type Box } from './boxes'
import { trackIdOf, kindsOf, type Chunk, type Tracks } from './fragments'

/** The data of one track in a file: its chunks with their positions, and the total length in ticks. */
interface StoredTrack {
  chunks: (Omit<Chunk, 'offset'> & { at: number })[]
  length: number
}
export type StoredTracks = Partial<Record<'vide' | 'soun', StoredTrack>>

const tableBox = (type: string, rows: number[], valuesPerRow = 1) =>
  createBox(type, uint32List([0, rows.length / valuesPerRow, ...rows]))

function sampleTable(head: Buffer, stsd: Box, { chunks }: StoredTrack, hasKeys: boolean) {
  const lengths: number[] = []
  const sizes: number[] = []
  const keys: number[] = []
  const groups: number[] = []
  const offsets = Buffer.alloc(8 + chunks.length * 8)
  offsets.writeUInt32BE(chunks.length, 4)
  for (const [index, { at, samples }] of chunks.entries()) {
    if (groups.at(-2) !== samples.length) groups.push(index + 1, samples.length, 1)
    offsets.writeBigUInt64BE(BigInt(at), 8 + index * 8)
    for (const { length, size, isKey } of samples) {
      sizes.push(size)
      if (isKey) keys.push(sizes.length)
      if (lengths.at(-1) === length) lengths[lengths.length - 2]!++
      else lengths.push(1, length)
    }
  }
  return createBox(
    'stbl',
    head.subarray(stsd.at, stsd.end),
    tableBox('stts', lengths, 2),
    ...(hasKeys ? [tableBox('stss', keys)] : []),
    tableBox('stsc', groups, 3),
    createBox('stsz', uint32List([0, 0, sizes.length]), uint32List(sizes)),
    createBox('co64', offsets),
  )
}

/** Creates the table of contents of a finished file from its first one and the list of all stored chunks. */
export function contentsTable(head: Buffer, tracks: Tracks, stored: StoredTracks): Buffer {
  const moov = findBox(head, fileBox(head), 'moov')
  const mvhd = findBox(head, moov, 'mvhd')
  const rate = head.readUInt32BE(mvhd.at + (hasLongDates(head, mvhd) ? 28 : 20))
  const seconds = Math.max(...kindsOf(tracks).map((kind) => (stored[kind]?.length ?? 0) / tracks[kind]!.rate))

  /**
   * Copies a record and sets its length. `short` and `long` are the positions of the length for 32-bit and 64-bit
   * dates.
   */
  function withLength(record: Box, short: number, long: number, ticks: number) {
    const copy = Buffer.from(head.subarray(record.at, record.end))
    if (hasLongDates(head, record)) copy.writeBigUInt64BE(BigInt(ticks), long)
    else copy.writeUInt32BE(ticks, short)
    return copy
  }

  function rebuildBox(parent: Box, kind?: 'vide' | 'soun'): Buffer {
    const parts = childrenOf(head, parent).flatMap((one): Buffer[] => {
      switch (one.type) {
        case 'mvex':
        case 'edts':
          return []
        case 'trak': {
          const id = trackIdOf(head, findBox(head, one, 'tkhd'))
          const own = kindsOf(tracks).find((name) => tracks[name]!.id === id)
          return own && stored[own] ? [rebuildBox(one, own)] : []
        }
        case 'mdia':
        case 'minf':
          return [rebuildBox(one, kind)]
        case 'stbl':
          return [sampleTable(head, findBox(head, one, 'stsd'), stored[kind!]!, kind === 'vide')]
        case 'mvhd':
          return [withLength(one, 24, 32, Math.round(seconds * rate))]
        case 'tkhd':
          return [withLength(one, 28, 36, Math.round(seconds * rate))]
        case 'mdhd':
          return [withLength(one, 24, 32, stored[kind!]!.length)]
        default:
          return [head.subarray(one.at, one.end)]
      }
    })
    return createBox(parent.type, ...parts)
  }
  return rebuildBox(moov)
}
