import { childrenOf, findBox, hasLongDates, fileBox, positionAfterDates, type Box } from './boxes'

type Kind = 'vide' | 'soun'

interface Track {
  id: number
  /** Ticks per second. */
  rate: number
  codec: Buffer
  /** Usual length of a sound sample. */
  usualLength?: number
}
export type Tracks = Partial<Record<Kind, Track>>

interface Sample {
  length: number
  size: number
  isKey: boolean
}

/** Samples that follow each other directly, from `offset` in their fragment. */
export interface Chunk {
  offset: number
  samples: Sample[]
}

/** The samples of one track in a fragment. Times are in ticks. */
interface Run {
  time: number
  length: number
  chunks: Chunk[]
}
export type Runs = Partial<Record<Kind, Run>>

export const kindsOf = (record: Tracks | Runs) => Object.keys(record) as Kind[]

export const trackIdOf = (data: Buffer, tkhd: Box) => data.readUInt32BE(positionAfterDates(data, tkhd, 20))

export function tracksOf(head: Buffer): Tracks {
  const tracks: Tracks = {}
  const moov = findBox(head, fileBox(head), 'moov')
  for (const trak of childrenOf(head, moov).filter(({ type }) => type === 'trak')) {
    const mdhd = findBox(head, trak, 'mdia', 'mdhd')
    const hdlr = findBox(head, trak, 'mdia', 'hdlr')
    const kind = head.toString('latin1', hdlr.at + 16, hdlr.at + 20)
    if (kind !== 'vide' && kind !== 'soun') continue
    const stsd = findBox(head, trak, 'mdia', 'minf', 'stbl', 'stsd')
    tracks[kind] = {
      id: trackIdOf(head, findBox(head, trak, 'tkhd')),
      rate: head.readUInt32BE(positionAfterDates(head, mdhd, 20)),
      codec: Buffer.from(head.subarray(stsd.at, stsd.end)),
    }
  }
  return tracks
}

/** Maximum number of samples in a fragment, which lasts only seconds. More of them would fill the memory. */
const MAX_SAMPLES = 20_000

/** Flags for the fields that a run of samples has, in their order. */
const FIELDS = { length: 0x100, size: 0x200, marks: 0x400, shift: 0x800 }
const NOT_KEY_FRAME = 0x10000

function readRun(data: Buffer, trun: Box, defaults: { length: number; size: number; marks: number }): Chunk {
  const flags = data.readUIntBE(trun.at + 9, 3)
  const count = data.readUInt32BE(trun.at + 12)
  let at = trun.at + 16
  const next = () => data.readUInt32BE((at += 4) - 4)
  const offset = flags & 1 ? next() : 0
  const firstMarks = flags & 4 ? next() : undefined
  const samples: Sample[] = []
  for (let n = 0; n < count; n++) {
    const length = flags & FIELDS.length ? next() : defaults.length
    const size = flags & FIELDS.size ? next() : defaults.size
    const marks =
      flags & FIELDS.marks ? next() : n === 0 && firstMarks !== undefined ? firstMarks : defaults.marks
    if (flags & FIELDS.shift) next()
    samples.push({ length, size, isKey: !(marks & NOT_KEY_FRAME) })
  }
  return { offset, samples }
}

/**
 * Corrects the last sound sample, for which some recorders write too short a length. Players take the gap for a jump,
 * and drop all pictures up to the next key frame. The sample gets the usual length instead.
 */
function fixLastSample(data: Buffer, trun: Box, { samples }: Chunk, track: Track) {
  const flags = data.readUIntBE(trun.at + 9, 3)
  const last = samples.at(-1)
  if (!last || !(flags & FIELDS.length)) return
  const others = samples.slice(0, -1).map(({ length }) => length)
  if (others.length) track.usualLength = Math.min(...others)
  const missing = (track.usualLength ?? 0) - last.length
  if (missing <= 0) return
  last.length += missing
  const perSample = 4 * Object.values(FIELDS).filter((field) => flags & field).length
  data.writeUInt32BE(last.length, trun.end - perSample)
}

/**
 * Moves a fragment of a take, by `shift` seconds, to the timeline and the track numbers of the first take. Returns the
 * samples in it.
 */
export function moveToTimeline(data: Buffer, take: Tracks, first: Tracks, shift: number): Runs {
  const runs: Runs = {}
  let sampleCount = 0
  const moof = findBox(data, fileBox(data), 'moof')
  for (const traf of childrenOf(data, moof).filter(({ type }) => type === 'traf')) {
    const tfhd = findBox(data, traf, 'tfhd')
    const kind = kindsOf(take).find((one) => take[one]!.id === data.readUInt32BE(tfhd.at + 12))
    if (!kind || !first[kind]) throw new Error('a fragment of an unknown track')
    const track = take[kind]!
    data.writeUInt32BE(first[kind].id, tfhd.at + 12)

    const tfdt = findBox(data, traf, 'tfdt')
    const at = tfdt.at + 12
    const originalTime = hasLongDates(data, tfdt) ? Number(data.readBigUInt64BE(at)) : data.readUInt32BE(at)
    const time = originalTime + Math.round(shift * track.rate)
    if (hasLongDates(data, tfdt)) data.writeBigUInt64BE(BigInt(time), at)
    else data.writeUInt32BE(time, at)

    const flags = data.readUIntBE(tfhd.at + 9, 3)
    let field = tfhd.at + 16 + (flags & 1 ? 8 : 0) + (flags & 2 ? 4 : 0)
    const readDefault = (bit: number) => (flags & bit ? data.readUInt32BE((field += 4) - 4) : 0)
    const defaults = { length: readDefault(8), size: readDefault(16), marks: readDefault(32) }

    const run: Run = { time, length: 0, chunks: [] }
    const truns = childrenOf(data, traf).filter(({ type }) => type === 'trun')
    for (const trun of truns) sampleCount += data.readUInt32BE(trun.at + 12)
    if (sampleCount > MAX_SAMPLES) throw new Error('a fragment without end')
    for (const trun of truns) {
      const chunk = readRun(data, trun, defaults)
      if (kind === 'soun') fixLastSample(data, trun, chunk, track)
      run.length += chunk.samples.reduce((sum, { length }) => sum + length, 0)
      if (chunk.samples.length) run.chunks.push(chunk)
    }
    // Silence can arrive as an empty run at time 0.
    if (run.chunks.length) runs[kind] = run
  }
  return runs
}
