import { createHash } from 'node:crypto'
import {
  closeSync,
  existsSync,
  fsyncSync,
  ftruncateSync,
  openSync,
  readFileSync,
  renameSync,
  writeFileSync,
} from 'node:fs'
import { dirname } from 'node:path'
import { deserialize, serialize } from 'node:v8'
import { freeSpace } from './disk'

/** Tables by their names, each row as bytes. */
export type Tables = Record<string, Buffer[]>

/** So many rows of a table, from `start` on, give way to others. */
type Patch = [table: string, start: number, gone: number, rows: Buffer[]]

const MEGABYTE = 1024 * 1024

/** How many rows are the same, counted by `at` from either end. */
function same(before: Buffer[], now: Buffer[], at: (rows: Buffer[], n: number) => Buffer, most: number) {
  let count = 0
  while (count < most && at(before, count).equals(at(now, count))) count++
  return count
}

function patchesOf(table: string, before: Buffer[], now: Buffer[]): Patch[] {
  const least = Math.min(before.length, now.length)
  const end = same(before, now, (rows, n) => rows.at(-1 - n)!, least)
  // Rows that came in front of others, or went from there, have moved them.
  if (end && before.length !== now.length) {
    const start = same(before, now, (rows, n) => rows[n]!, least - end)
    return [[table, start, before.length - start - end, now.slice(start, now.length - end)]]
  }
  const changed = now
    .slice(0, least)
    .flatMap((row, at): Patch[] => (row.equals(before[at]!) ? [] : [[table, at, 1, [row]]]))
  if (before.length === now.length) return changed
  return [...changed, [table, least, before.length - least, now.slice(least)]]
}

const changes = (before: Tables, now: Tables) =>
  Object.entries(now).flatMap(([table, rows]) => patchesOf(table, before[table] ?? [], rows))

// An entry is its length, its digest, and patches. The first of a file brings everything.
const DIGEST = 32
const HEAD = 4 + DIGEST
const digestOf = (content: Buffer) => createHash('sha256').update(content).digest()

function entryOf(patches: Patch[]) {
  const content = serialize(patches)
  const length = Buffer.alloc(4)
  length.writeUInt32LE(content.length)
  return Buffer.concat([length, digestOf(content), content])
}

/** All up to the first entry that is not as it was written. One that was broken off has been confirmed to nobody. */
export function readJournal(file: string) {
  const all = readFileSync(file)
  const tables: Tables = {}
  let at = 0
  while (at + HEAD <= all.length) {
    const end = at + HEAD + all.readUInt32LE(at)
    const content = all.subarray(at + HEAD, end)
    if (!digestOf(content).equals(all.subarray(at + 4, at + HEAD))) break
    for (const [table, start, gone, rows] of deserialize(content) as Patch[]) {
      const kept = tables[table] ?? []
      tables[table] = kept.slice(0, start).concat(rows, kept.slice(start + gone))
    }
    at = end
  }
  if (!at) throw new Error('it is damaged')
  return { tables, isWhole: at === all.length }
}

/** Puts this behind the first `size` bytes of a file. It is on the disk when this returns. */
function write(file: string, size: number, content: Buffer) {
  const handle = openSync(file, 'a', 0o600)
  try {
    // A full disk may have broken off the last try.
    ftruncateSync(handle, size)
    writeFileSync(handle, content)
    fsyncSync(handle)
  } finally {
    closeSync(handle)
  }
}

/** A file that grows by what has changed. When that is more than the whole, it begins anew. */
export class Journal {
  private tables: Tables = {}
  private whole = 0
  private size = 0

  constructor(
    private readonly file: string,
    /** The name under which the file before this one stays. */
    private readonly before: string,
  ) {}

  /** Once it returns, this is on the disk. */
  keep(now: Tables) {
    const patches = changes(this.tables, now)
    if (!patches.length) return
    const isLong = this.size > 2 * this.whole + MEGABYTE
    if (!this.size || (isLong && freeSpace(dirname(this.file)) > this.size)) this.begin(now)
    else this.add(patches)
    this.tables = now
  }

  private add(patches: Patch[]) {
    const entry = entryOf(patches)
    write(this.file, this.size, entry)
    this.size += entry.length
  }

  private begin(now: Tables) {
    const entry = entryOf(changes({}, now))
    const coming = `${this.file}.new`
    write(coming, 0, entry)
    if (existsSync(this.file)) renameSync(this.file, this.before)
    renameSync(coming, this.file)
    const folder = openSync(dirname(this.file), 'r')
    fsyncSync(folder)
    closeSync(folder)
    this.whole = this.size = entry.length
  }
}
