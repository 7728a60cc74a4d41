import { closeSync, openSync, writeSync } from 'node:fs'
import { inside, whole } from './boxes'
import { contentsTable, type Contents } from './contents'
import { kindsOf, tracksOf, type Runs } from './fragments'

const ROOM = 16

/**
 * One growing film. As long as it grows it is made of fragments, which a crash cannot spoil; three small writes at its end
 * make an ordinary file of it, which opens at once however long it is.
 */
export class Recording {
  private readonly file: number
  private readonly tracks
  private readonly stored: Contents = {}
  private at: number

  constructor(
    path: string,
    private readonly head: Buffer,
  ) {
    this.file = openSync(path, 'w', 0o600)
    this.tracks = tracksOf(head)
    const room = Buffer.alloc(ROOM)
    room.writeUInt32BE(ROOM)
    room.write('free', 4, 'latin1')
    this.at = head.length + ROOM
    writeSync(this.file, Buffer.concat([head, room]), 0, this.at, 0)
  }

  add(fragment: Buffer, runs: Runs) {
    for (const kind of kindsOf(runs)) {
      const run = runs[kind]!
      const all = (this.stored[kind] ??= { chunks: [], length: 0 })
      // How long its last sample really was shows only now; over a gap the last picture stays.
      const last = all.chunks.at(-1)?.samples.at(-1)
      if (last) last.length = Math.max(0, last.length + run.time - all.length)
      for (const { offset, samples } of run.chunks) all.chunks.push({ at: this.at + offset, samples })
      all.length = run.time + run.length
    }
    writeSync(this.file, fragment, 0, fragment.length, this.at)
    this.at += fragment.length
  }

  finish() {
    try {
      this.complete()
    } finally {
      closeSync(this.file)
    }
  }

  private complete() {
    const start = this.head.length
    const contents = contentsTable(this.head, this.tracks, this.stored)
    writeSync(this.file, contents, 0, contents.length, this.at)
    // The room becomes one box around all fragments, and the first table of contents is switched off.
    const data = Buffer.alloc(ROOM)
    data.writeUInt32BE(1)
    data.write('mdat', 4, 'latin1')
    data.writeBigUInt64BE(BigInt(this.at - start), 8)
    writeSync(this.file, data, 0, ROOM, start)
    writeSync(this.file, 'free', inside(this.head, whole(this.head), 'moov').at + 4, 'latin1')
  }
}
