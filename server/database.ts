import { copyFileSync, existsSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import Sqlite from 'libsql'

/** The rows of each table. In the file each is JSON. */
export type Tables = Record<string, unknown[]>

/** Rows that a table lacks, by their places, and how many it has then. */
interface Change {
  name: string
  length: number
  rows: [place: number, json: string][]
}

/** So many milliseconds a start waits for the backend before it to end. */
const PATIENCE = 2000
/** Logins and addresses are nobody else's business, whatever folder was named. */
const mode = 0o600

const sizeOf = (file: string) => statSync(file, { throwIfNoEntry: false })?.size ?? 0

/** A name of its own: somebody may want to look what can be saved of it. */
const asideIn = (folder: string) => join(folder, `store.${new Date().toISOString().replace(/\W/g, '')}.db`)

function moveAside(file: string) {
  const aside = asideIn(dirname(file))
  // Its log goes along, of whichever kind: that would be written into whatever takes its place.
  for (const end of ['', '-journal', '-wal']) if (existsSync(file + end)) renameSync(file + end, aside + end)
  return aside
}

const isDamage = (error: unknown) =>
  error instanceof SyntaxError ||
  ['SQLITE_CORRUPT', 'SQLITE_NOTADB'].includes((error as { code: string }).code)

/**
 * Opens the file in which a folder keeps what people do. Nobody else can until this process ends. A damaged one is put
 * aside, and the copy that was made at the last start takes its place.
 */
export function openDatabase(folder: string): Database {
  const gate = new Sqlite(join(folder, 'store.lock'), { timeout: PATIENCE })
  // Held apart from the file itself: while one start puts that aside, another would open what takes its place.
  gate.exec('PRAGMA journal_mode = MEMORY; BEGIN EXCLUSIVE')
  return openBehind(gate, folder)
}

function openBehind(gate: Sqlite.Database, folder: string): Database {
  const file = join(folder, 'store.db')
  const copy = join(folder, 'store.before.db')
  if (!sizeOf(file) && existsSync(copy)) {
    moveAside(file)
    renameSync(copy, file)
    console.warn(`What people did is taken from the copy of the last start: ${file} was missing or damaged.`)
  }
  writeFileSync(file, '', { flag: 'a', mode })
  const sqlite = new Sqlite(file, { timeout: PATIENCE })
  try {
    // What is kept goes into the file itself. Of a log that is written there later, SQLite drops without a word whatever
    // follows a damaged place.
    sqlite.exec(`PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = FULL;
      BEGIN EXCLUSIVE; COMMIT`)
    return new Database(folder, sqlite, copy, gate)
  } catch (error) {
    sqlite.close()
    if (!isDamage(error)) throw error
    console.warn(`${moveAside(file)} can't be used: ${(error as Error).message}`)
    return openBehind(gate, folder)
  }
}

/** A file that is open. It keeps in mind what stands in it, to write only what has changed. */
export class Database {
  private readonly written: Record<string, string[]> = {}
  /** What stood there when it was opened. */
  readonly found: Tables = {}

  constructor(
    readonly folder: string,
    private readonly sqlite: Sqlite.Database,
    private readonly copy: string,
    private readonly gate: Sqlite.Database,
  ) {
    const coming = `${copy}.new`
    writeFileSync(coming, '', { mode })
    try {
      // Comes first, since it reads all of the file: once there are statements, a damaged one could not be closed.
      sqlite.exec(`VACUUM INTO '${coming.replaceAll("'", "''")}'`)
      for (const name of this.column(`SELECT name FROM sqlite_master WHERE type = 'table'`)) {
        const rows = this.column(`SELECT record FROM "${name}" ORDER BY place`)
        this.written[name] = rows
        this.found[name] = rows.map((row) => JSON.parse(row) as unknown)
      }
      renameSync(coming, copy)
    } finally {
      rmSync(coming, { force: true })
    }
  }

  private column(query: string) {
    return this.sqlite.prepare(query).pluck().all() as string[]
  }

  /** For what was found and is of no use, before something else takes its place. Gives the name that it has now. */
  copyAside() {
    const aside = asideIn(this.folder)
    copyFileSync(this.copy, aside)
    return aside
  }

  /** Writes down what has changed, all of it or nothing. Once it returns, this is on the disk. */
  keep(tables: Tables) {
    const changes = Object.entries(tables).map(([name, rows]) => this.changeOf(name, rows))
    this.sqlite.exec('BEGIN')
    try {
      for (const change of changes) this.write(change)
      this.sqlite.exec('COMMIT')
    } catch (error) {
      // A full disk has ended it already: to end it again would fail, and hide the reason.
      if (this.sqlite.inTransaction) this.sqlite.exec('ROLLBACK')
      throw error
    }
    for (const { name, length, rows } of changes) {
      const written = (this.written[name] ??= [])
      written.length = length
      for (const [place, json] of rows) written[place] = json
    }
  }

  private changeOf(name: string, rows: unknown[]): Change {
    const change: Change = { name, length: rows.length, rows: [] }
    rows.forEach((row, place) => {
      const json = JSON.stringify(row)
      if (json !== this.written[name]?.[place]) change.rows.push([place, json])
    })
    return change
  }

  private write({ name, length, rows }: Change) {
    const before = this.written[name]
    if (!before) this.sqlite.exec(`CREATE TABLE "${name}" (place INTEGER PRIMARY KEY, record TEXT)`)
    if (before && before.length > length) this.sqlite.exec(`DELETE FROM "${name}" WHERE place >= ${length}`)
    if (!rows.length) return
    const put = this.sqlite.prepare(`REPLACE INTO "${name}" VALUES (?, ?)`)
    for (const row of rows) put.run(row)
  }

  close() {
    // As long as there are statements, the connection lives on and would keep the file.
    this.sqlite.exec(
      'PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; SELECT 1 FROM sqlite_master',
    )
    this.sqlite.close()
    this.gate.close()
  }
}
