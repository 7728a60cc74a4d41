import { copyFileSync, existsSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import Sqlite from 'libsql'

/** Rows of each table. The file contains them as JSON. */
export type Tables = Record<string, unknown[]>

/** Changed rows of a table with their indexes, and its new number of rows. */
interface Change {
  name: string
  length: number
  rows: [place: number, json: string][]
}

/** How long a start waits for a file that another process has locked, in ms. */
const LOCK_TIMEOUT = 2000
/** For files that contain logins and addresses: only the owner can read them. */
const mode = 0o600

const sizeOf = (file: string) => statSync(file, { throwIfNoEntry: false })?.size ?? 0

/** Path for a file that cannot be used. The file is kept, because some of its data may still be recovered. */
const newBackupPath = (folder: string) =>
  join(folder, `store.${new Date().toISOString().replace(/\W/g, '')}.db`)

function moveAside(file: string) {
  const aside = newBackupPath(dirname(file))
  // The log is moved, too: SQLite would otherwise apply it to the file that takes this place.
  for (const end of ['', '-journal', '-wal']) if (existsSync(file + end)) renameSync(file + end, aside + end)
  return aside
}

const isDamage = (error: unknown) =>
  error instanceof SyntaxError ||
  ['SQLITE_CORRUPT', 'SQLITE_NOTADB'].includes((error as { code: string }).code)

/**
 * Opens the database of a folder, and locks it until it is closed. A damaged file is moved aside and replaced by the
 * copy from the last start, if there is one.
 */
export function openDatabase(folder: string): Database {
  const lock = new Sqlite(join(folder, 'store.lock'), { timeout: LOCK_TIMEOUT })
  // The lock is a separate file: while one process moves a damaged database aside, another could otherwise open its
  // replacement.
  lock.exec('PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE')
  return openLocked(lock, folder)
}

function openLocked(lock: Sqlite.Database, folder: string): Database {
  const file = join(folder, 'store.db')
  const copy = join(folder, 'store.before.db')
  if (!sizeOf(file) && existsSync(copy)) {
    moveAside(file)
    renameSync(copy, file)
    console.warn(`Restored the data from the copy of the last start: ${file} was missing or damaged.`)
  }
  writeFileSync(file, '', { flag: 'a', mode })
  const sqlite = new Sqlite(file, { timeout: LOCK_TIMEOUT })
  try {
    // Writes to the database file itself. After a damaged place in a write-ahead log, SQLite silently drops the rest of
    // the log.
    sqlite.exec(`PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = FULL;
      BEGIN EXCLUSIVE; COMMIT`)
    return new Database(folder, sqlite, copy, lock)
  } catch (error) {
    sqlite.close()
    if (!isDamage(error)) throw error
    console.warn(`${moveAside(file)} cannot be used: ${(error as Error).message}`)
    return openLocked(lock, folder)
  }
}

/** An open database file. It remembers the rows in the file, so that it writes only those that have changed. */
export class Database {
  private readonly savedRows: Record<string, string[]> = {}
  /** Tables that were read when the file was opened. */
  readonly loaded: Tables = {}

  constructor(
    readonly folder: string,
    private readonly sqlite: Sqlite.Database,
    private readonly copy: string,
    private readonly lock: Sqlite.Database,
  ) {
    const newCopy = `${copy}.new`
    writeFileSync(newCopy, '', { mode })
    try {
      // Must come first, because it reads the whole file: after a statement was prepared, a damaged file could not be
      // closed.
      sqlite.exec(`VACUUM INTO '${newCopy.replaceAll("'", "''")}'`)
      for (const name of this.column(`SELECT name FROM sqlite_master WHERE type = 'table'`)) {
        const rows = this.column(`SELECT record FROM "${name}" ORDER BY place`)
        this.savedRows[name] = rows
        this.loaded[name] = rows.map((row) => JSON.parse(row) as unknown)
      }
      renameSync(newCopy, copy)
    } finally {
      rmSync(newCopy, { force: true })
    }
  }

  private column(query: string) {
    return this.sqlite.prepare(query).pluck().all() as string[]
  }

  /**
   * Copies the tables that were found but cannot be used, before they are overwritten. Returns the path of the copy.
   */
  copyAside() {
    const aside = newBackupPath(this.folder)
    copyFileSync(this.copy, aside)
    return aside
  }

  /** Saves all changes in one transaction, and returns when they are on the disk. */
  save(tables: Tables) {
    const changes = Object.entries(tables).map(([name, rows]) => this.changeOf(name, rows))
    this.sqlite.exec('BEGIN')
    try {
      for (const change of changes) this.write(change)
      this.sqlite.exec('COMMIT')
    } catch (error) {
      // A full disk can already have ended the transaction: a rollback would then fail and hide the reason.
      if (this.sqlite.inTransaction) this.sqlite.exec('ROLLBACK')
      throw error
    }
    for (const { name, length, rows } of changes) {
      const written = (this.savedRows[name] ??= [])
      written.length = length
      for (const [place, json] of rows) written[place] = json
    }
  }

  private changeOf(name: string, rows: unknown[]): Change {
    const change: Change = { name, length: rows.length, rows: [] }
    rows.forEach((row, place) => {
      const json = JSON.stringify(row)
      if (json !== this.savedRows[name]?.[place]) change.rows.push([place, json])
    })
    return change
  }

  private write({ name, length, rows }: Change) {
    const before = this.savedRows[name]
    if (!before) this.sqlite.exec(`CREATE TABLE "${name}" (place INTEGER PRIMARY KEY, record TEXT)`)
    if (before && before.length > length) this.sqlite.exec(`DELETE FROM "${name}" WHERE place >= ${length}`)
    if (!rows.length) return
    const put = this.sqlite.prepare(`REPLACE INTO "${name}" VALUES (?, ?)`)
    for (const row of rows) put.run(row)
  }

  close() {
    // Releases the file: the connection stays open as long as there are statements, and would keep it locked.
    this.sqlite.exec(
      'PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; SELECT 1 FROM sqlite_master',
    )
    this.sqlite.close()
    this.lock.close()
  }
}
