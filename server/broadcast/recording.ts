import { closeSync, fstatSync, ftruncateSync, openSync, readSync, writeSync } from 'node:fs'
import { findBox, fileBox } from './boxes'
import { kindsOf, moveToTimeline, tracksOf, type Runs } from './fragments'
import { createSeekableHeader, type StoredTracks } from './seekableHeader'

const RESERVED_SIZE = 16
/** Limits of a recording. Two hours need less than half of them; more would fill the disk and the memory. */
const MAX_BYTES = 2e9
const MAX_SAMPLES = 2e6

/**
 * The file of a live stream. While it grows, it consists of fragments, so that a crash cannot damage it. At the end,
 * three writes turn it into an ordinary file, which opens at once even if it is long.
 */
export class Recording {
  private readonly tracks
  private readonly stored: StoredTracks = {}
  private at: number
  private samples = 0

  private constructor(
    private readonly file: number,
    private readonly head: Buffer,
  ) {
    this.tracks = tracksOf(head)
    this.at = head.length + RESERVED_SIZE
  }

  static begin(path: string, head: Buffer) {
    const film = new Recording(openSync(path, 'w', 0o600), head)
    const reserved = Buffer.alloc(RESERVED_SIZE)
    reserved.writeUInt32BE(RESERVED_SIZE)
    reserved.write('free', 4, 'latin1')
    writeSync(film.file, Buffer.concat([head, reserved]), 0, film.at, 0)
    return film
  }

  /** Completes a recording that was not finished when the server stopped. */
  static recover(path: string) {
    const file = openSync(path, 'r+')
    const size = fstatSync(file).size
    let at = 0

    /** Reads up to the end of the next box of this type. Returns undefined if the file ends before that. */
    function readToEndOf(type: string) {
      const start = at
      const head = Buffer.alloc(8)
      while (at + head.length <= size) {
        readSync(file, head, 0, head.length, at)
        at += Math.max(head.length, head.readUInt32BE())
        if (at > size) return
        if (head.toString('latin1', 4) !== type) continue
        // A complete recording ends with its final header, and can be too large to be read.
        if (type === 'moov' && at === size) return Buffer.alloc(0)
        const part = Buffer.alloc(at - start)
        readSync(file, part, 0, part.length, start)
        return part
      }
    }

    try {
      const head = readToEndOf('moov')
      if (!head) throw new Error('nothing was filmed')
      const isComplete = !head.length
      if (isComplete) return
      const film = new Recording(file, head)
      at = film.at
      for (let part = readToEndOf('mdat'); part; part = readToEndOf('mdat'))
        film.indexFragment(part, moveToTimeline(part, film.tracks, film.tracks, 0))
      if (!film.samples) throw new Error('nothing was filmed')
      ftruncateSync(file, film.at)
      film.complete()
    } finally {
      closeSync(file)
    }
  }

  get isFull() {
    return this.at > MAX_BYTES || this.samples > MAX_SAMPLES
  }

  add(fragment: Buffer, runs: Runs) {
    writeSync(this.file, fragment, 0, fragment.length, this.at)
    this.indexFragment(fragment, runs)
  }

  /** Remembers the positions of all samples, for the final header. */
  private indexFragment(fragment: Buffer, runs: Runs) {
    for (const kind of kindsOf(runs)) {
      const run = runs[kind]!
      const all = (this.stored[kind] ??= { chunks: [], length: 0 })
      // The actual length of the previous sample is known only now. Over a gap, the last picture stays.
      const last = all.chunks.at(-1)?.samples.at(-1)
      if (last) last.length = Math.max(0, last.length + run.time - all.length)
      for (const { offset, samples } of run.chunks) {
        all.chunks.push({ at: this.at + offset, samples })
        this.samples += samples.length
      }
      all.length = run.time + run.length
    }
    this.at += fragment.length
  }

  finish() {
    try {
      this.complete()
    } finally {
      this.close()
    }
  }

  close() {
    closeSync(this.file)
  }

  private complete() {
    const start = this.head.length
    const header = createSeekableHeader(this.head, this.tracks, this.stored)
    writeSync(this.file, header, 0, header.length, this.at)
    // The reserved space becomes the beginning of one box around all fragments, and the first header is disabled.
    const data = Buffer.alloc(RESERVED_SIZE)
    data.writeUInt32BE(1)
    data.write('mdat', 4, 'latin1')
    data.writeBigUInt64BE(BigInt(this.at - start), 8)
    writeSync(this.file, data, 0, RESERVED_SIZE, start)
    writeSync(this.file, 'free', findBox(this.head, fileBox(this.head), 'moov').at + 4, 'latin1')
  }
}
