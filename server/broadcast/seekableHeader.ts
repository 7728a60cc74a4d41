import {
  childrenOf,
  createBox,
  fileBox,
  findBox,
  hasLongDates,
  positionAfterDates,
  uint32List,
  type Box,
} from './boxes'
import { kindsOf, trackIdOf, type Chunk, type Tracks } from './fragments'

/** The data of one track in a file: its chunks with their positions, and the total length in ticks. */
interface StoredTrack {
  chunks: (Omit<Chunk, 'offset'> & { at: number })[]
  length: number
}
export type StoredTracks = Partial<Record<'vide' | 'soun', StoredTrack>>

/**
 * Turns the header of a fragmented MP4 recording into that of an ordinary file, so that players can seek at once.
 *
 * Each fragment lists only its own samples, which are pictures or short pieces of sound. To find a certain time, a
 * player has to read the fragments before it. The new header is a copy that lists the samples of the whole film, and
 * has its length. It leaves out what only applies to fragments, and tracks without samples.
 */
export function createSeekableHeader(head: Buffer, tracks: Tracks, stored: StoredTracks): Buffer {
  const moov = findBox(head, fileBox(head), 'moov')
  const ticksPerSecond = head.readUInt32BE(positionAfterDates(head, findBox(head, moov, 'mvhd'), 20))
  const seconds = Math.max(...kindsOf(tracks).map((kind) => (stored[kind]?.length ?? 0) / tracks[kind]!.rate))
  const filmLength = Math.round(seconds * ticksPerSecond)

  function copyTrack(trak: Box) {
    const id = trackIdOf(head, findBox(head, trak, 'tkhd'))
    const kind = kindsOf(tracks).find((one) => tracks[one]!.id === id)
    const track = kind && stored[kind]
    if (!track) return leaveOut()
    return copyBox(head, trak, {
      tkhd: (tkhd) => copyWithLength(head, tkhd, 28, filmLength),
      edts: leaveOut,
      mdia: (mdia) =>
        copyBox(head, mdia, {
          mdhd: (mdhd) => copyWithLength(head, mdhd, 24, track.length),
          minf: (minf) =>
            copyBox(head, minf, {
              stbl: () => createSampleTables(tracks[kind]!.codec, track, kind === 'vide'),
            }),
        }),
    })
  }

  return copyBox(head, moov, {
    mvhd: (mvhd) => copyWithLength(head, mvhd, 24, filmLength),
    trak: copyTrack,
    mvex: leaveOut,
  })
}

const leaveOut = () => Buffer.alloc(0)

/** Copies a box with everything in it, except for the types in `replacements`. */
function copyBox(data: Buffer, box: Box, replacements: Record<string, (child: Box) => Buffer>) {
  const copyChild = (child: Box) => replacements[child.type]?.(child) ?? data.subarray(child.at, child.end)
  return createBox(box.type, ...childrenOf(data, box).map(copyChild))
}

/** Copies a record, and sets the length at this position. */
function copyWithLength(data: Buffer, record: Box, position: number, ticks: number) {
  const copy = Buffer.from(data.subarray(record.at, record.end))
  const at = positionAfterDates(data, record, position) - record.at
  if (hasLongDates(data, record)) copy.writeBigUInt64BE(BigInt(ticks), at)
  else copy.writeUInt32BE(ticks, at)
  return copy
}

const createTable = (type: string, rows: (number | number[])[]) =>
  createBox(type, uint32List([0, rows.length]), uint32List(rows.flat()))

/** Lists the samples of a track: how long and how large they are, and where they are in the file. */
function createSampleTables(codec: Buffer, { chunks }: StoredTrack, isVideo: boolean) {
  /** How many samples in a row have the same length. */
  const lengths: [count: number, length: number][] = []
  /** From which chunk on each chunk has this number of samples. */
  const chunkSizes: [firstChunk: number, samples: number, codec: 1][] = []
  const sizes: number[] = []
  const keyFrames: number[] = []
  for (const [index, { samples }] of chunks.entries()) {
    if (chunkSizes.at(-1)?.[1] !== samples.length) chunkSizes.push([index + 1, samples.length, 1])
    for (const { length, size, isKey } of samples) {
      sizes.push(size)
      if (isKey) keyFrames.push(sizes.length)
      const last = lengths.at(-1)
      if (last?.[1] === length) last[0]++
      else lengths.push([1, length])
    }
  }
  return createBox(
    'stbl',
    codec,
    createTable('stts', lengths),
    ...(isVideo ? [createTable('stss', keyFrames)] : []),
    createTable('stsc', chunkSizes),
    createBox('stsz', uint32List([0, 0, sizes.length]), uint32List(sizes)),
    // Positions have 64 bits.
    createTable(
      'co64',
      chunks.map(({ at }) => [Math.floor(at / 2 ** 32), at % 2 ** 32]),
    ),
  )
}
