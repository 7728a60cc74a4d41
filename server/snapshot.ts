import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Database, Tables } from './database'
import { createTables, resetStore, seededAt, setSeedTime, store } from './store'
import { day } from './time'

/**
 * Increase this when the fields of saved records change, except for a new optional one. Data with another number are
 * then put aside.
 */
const FORM = 15
const MIN_SAVE_INTERVAL = 1000
/** Maximum time between two saves, in ms. A crash can lose the changes of that time. */
const MAX_SAVE_INTERVAL = 5000
/** Ids that a restart skips: the latest ones may have been used after the last save. */
const SKIPPED_IDS = 1000

type Key = string | number
/** `value` is missing if it became undefined. */
type Change = { path: Key[]; value?: unknown }

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null
const entriesOf = (value: object) =>
  (value instanceof Map ? [...value] : Object.entries(value)) as [Key, unknown][]
const valueAt = (value: unknown, key: Key) =>
  value instanceof Map ? value.get(key) : (value as Record<Key, unknown> | undefined)?.[key]

/** Finds the values in a tree of records that differ from those before. A record that occurs twice is compared once. */
function findChanges(value: unknown, before: unknown, path: Key[] = [], seen = new Set()): Change[] {
  if (!isRecord(value) || !isRecord(before)) return Object.is(value, before) ? [] : [{ path, value }]
  if (Array.isArray(value) && value.length !== (before as unknown[]).length) return [{ path, value }]
  if (seen.has(value)) return []
  seen.add(value)
  return entriesOf(value).flatMap(([key, part]) =>
    findChanges(part, valueAt(before, key), [...path, key], seen),
  )
}

function applyChanges(changes: Change[], to: object) {
  for (const { path, value } of changes) {
    const key = path.at(-1)!
    const record = path.slice(0, -1).reduce<unknown>(valueAt, to)
    if (record instanceof Map) record.set(key, value)
    else if (isRecord(record)) Object.assign(record, { [key]: value })
  }
}

const idsOf = (shop: object) =>
  Object.entries(shop).map(([name, table]): [string, Key[]] => [
    name,
    [...(table as Map<Key, unknown>).keys()],
  ])

const createSeed = () => ({ at: seededAt, ...createTables(seededAt) })
let seedData = createSeed()

function currentSeed() {
  if (seedData.at !== seededAt) seedData = createSeed()
  return seedData
}

/** Gives the shop's offers new dates each day, as a restart would. Changes by users, such as stock, stay. */
export function updateOfferDates(now: number) {
  const today = day(now, 0)
  if (today <= seededAt) return
  const before = currentSeed().shop
  setSeedTime(today)
  applyChanges(findChanges(currentSeed().shop, before), store)
}

type Rows = unknown[]
/** The rows of a table. Any other value is a single row. */
const rowsOf = (table: unknown): Rows =>
  table instanceof Map || table instanceof Set || Array.isArray(table)
    ? [...(table as Iterable<unknown>)]
    : [table]

/** Converts rows back to a table of the same kind as `other`. */
function toTable(other: unknown, rows: Rows): unknown {
  if (other instanceof Map) return new Map(rows as [Key, unknown][])
  if (other instanceof Set) return new Set(rows)
  return Array.isArray(other) ? rows : rows[0]
}

/** Data that are saved in addition to the tables of `made`. */
interface SavedMetadata {
  form: number
  /** Changes that users made to the seed's records, such as stock. */
  changes: Change[]
  /** Ids of the seed's records, which the tables of `made` can refer to. */
  known: [table: string, ids: Key[]][]
}

function collectTables(): Tables {
  const seed = currentSeed()
  const currentTables = (part: object) =>
    Object.fromEntries(Object.keys(part).map((key) => [key, valueAt(store, key)]))
  const shop = currentTables(seed.shop)
  const metadata: SavedMetadata = { form: FORM, changes: findChanges(shop, seed.shop), known: idsOf(shop) }
  return Object.fromEntries(
    Object.entries({ ...currentTables(seed.made), ...metadata }).map(([name, table]) => [
      name,
      rowsOf(table),
    ]),
  )
}

function restore(saved: Tables) {
  if (saved.form?.[0] !== FORM) throw new Error('it was written by an older version')
  const { shop, made } = currentSeed()
  for (const [name, ids] of saved.known as SavedMetadata['known']) {
    const table = valueAt(shop, name) as Map<Key, unknown> | undefined
    const missingId = ids.find((id) => !table?.has(id))
    if (missingId) throw new Error(`the shop has no ${name} ${missingId} any more`)
  }
  for (const [name, table] of Object.entries(made))
    if (saved[name]) Object.assign(store, { [name]: toTable(table, saved[name]) })
  store.lastId += SKIPPED_IDS
  applyChanges(saved.changes as Change[], store)
}

// ---- saving ----

let saveTables: (() => void) | undefined
let isSaveRequired = false
let hasSaveFailed = false

/** Requires the store to be saved before the next successful reply, which may report a payment or a refund. */
export function saveBeforeReply() {
  isSaveRequired = true
}

function saveStore() {
  try {
    saveTables?.()
    hasSaveFailed = false
  } catch (error) {
    if (!hasSaveFailed) console.warn(`Data cannot be saved: ${(error as Error).message}`)
    hasSaveFailed = true
  }
}

/** Saves the store if `saveBeforeReply` was called. Returns false if that failed. */
export function saveIfNeeded() {
  if (!isSaveRequired) return true
  isSaveRequired = false
  saveStore()
  return !hasSaveFailed
}

export const isSaveFailing = () => hasSaveFailed

/** Restores the saved data. Returns false if there are none that can be used. */
function restoreStore(database: Database) {
  const { loaded, folder } = database
  if (!Object.keys(loaded).length) {
    // Older versions saved the data here, without a database.
    const oldFolder = join(folder, 'store')
    if (existsSync(oldFolder))
      console.warn(
        `${oldFolder} cannot be used, because it was written by an older version. It is left as it is.`,
      )
    return false
  }
  try {
    restore(loaded)
    return true
  } catch (error) {
    resetStore()
    console.warn(`${database.copyAside()} cannot be used: ${(error as Error).message}`)
    return false
  }
}

/**
 * Restores the data of the last run, and saves the store regularly from now on. `isRestored` is false if there were no
 * usable data.
 */
export function persistStore(database: Database): { isRestored: boolean; stop: () => void } {
  let timer: NodeJS.Timeout

  function saveRegularly() {
    const startedAt = performance.now()
    saveStore()
    // Saving blocks all requests, so slow saves are less frequent.
    const wait = Math.max(MIN_SAVE_INTERVAL, (performance.now() - startedAt) * 100)
    timer = setTimeout(saveRegularly, Math.min(MAX_SAVE_INTERVAL, wait)).unref()
  }

  function stop() {
    clearTimeout(timer)
    process.off('exit', stop)
    saveStore()
    saveTables = undefined
    database.close()
  }

  const isKnown = restoreStore(database)
  saveTables = () => database.save(collectTables())
  timer = setTimeout(saveRegularly, MIN_SAVE_INTERVAL).unref()
  process.on('exit', stop)
  return { isRestored: isKnown, stop }
}
