import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Database, Tables } from './database'
import { day } from './seed/time'
import { fresh, resetStore, seededAt, seedFrom, store } from './store'

/** Increase this when the fields of saved records change. Data with another number are then put aside. */
const FORM = 12
const PACE = 1000
/** Maximum time between two saves, in ms. A crash loses the changes of that time. */
const SLOWEST = 5000
/** Ids that a restart skips: the latest ones may have been used after the last save. */
const SPARE_IDS = 1000

type Key = string | number
/** Without `value` if it was removed. */
type Change = { path: Key[]; value?: unknown }

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null
const partsOf = (value: object) =>
  (value instanceof Map ? [...value] : Object.entries(value)) as [Key, unknown][]
const partOf = (value: unknown, key: Key) =>
  value instanceof Map ? value.get(key) : (value as Record<Key, unknown> | undefined)?.[key]

/** Finds the values that differ between two trees of records. A record that occurs twice is compared once. */
function changesIn(value: unknown, before: unknown, path: Key[] = [], seen = new Set()): Change[] {
  if (!isRecord(value) || !isRecord(before)) return Object.is(value, before) ? [] : [{ path, value }]
  if (Array.isArray(value) && value.length !== (before as unknown[]).length) return [{ path, value }]
  if (seen.has(value)) return []
  seen.add(value)
  return partsOf(value).flatMap(([key, part]) => changesIn(part, partOf(before, key), [...path, key], seen))
}

function apply(changes: Change[], to: object) {
  for (const { path, value } of changes) {
    const key = path.at(-1)!
    const record = path.slice(0, -1).reduce<unknown>(partOf, to)
    if (record instanceof Map) record.set(key, value)
    else if (isRecord(record)) Object.assign(record, { [key]: value })
  }
}

const idsOf = (shop: object) =>
  Object.entries(shop).map(([name, table]): [string, Key[]] => [
    name,
    [...(table as Map<Key, unknown>).keys()],
  ])

const sow = () => ({ at: seededAt, ...fresh(seededAt) })
/** All data as the seed creates them. */
let sown = sow()

function seeded() {
  if (sown.at !== seededAt) sown = sow()
  return sown
}

/** Gives the shop's offers new dates each day, as a restart would. Changes by users, such as stock, stay. */
export function renewShop(now: number) {
  const today = day(now, 0)
  if (today <= seededAt) return
  const before = seeded().shop
  seedFrom(today)
  apply(changesIn(seeded().shop, before), store)
}

type Rows = unknown[]
/** The rows of a table. Any other value is a single row. */
const rowsOf = (table: unknown): Rows =>
  table instanceof Map || table instanceof Set || Array.isArray(table)
    ? [...(table as Iterable<unknown>)]
    : [table]

/** Converts rows back to a table of the same kind as `other`. */
function tableLike(other: unknown, rows: Rows): unknown {
  if (other instanceof Map) return new Map(rows as [Key, unknown][])
  if (other instanceof Set) return new Set(rows)
  return Array.isArray(other) ? rows : rows[0]
}

/** Data that are saved in addition to the tables of `made`. */
interface Frame {
  form: number
  /** Changes that users made to the seed's records, such as stock. */
  changes: Change[]
  /** Ids of the seed's records, which the tables of `made` can refer to. */
  known: [table: string, ids: Key[]][]
}

function everything(): Tables {
  const seed = seeded()
  const now = (part: object) => Object.fromEntries(Object.keys(part).map((key) => [key, partOf(store, key)]))
  const shop = now(seed.shop)
  const frame: Frame = { form: FORM, changes: changesIn(shop, seed.shop), known: idsOf(shop) }
  return Object.fromEntries(
    Object.entries({ ...now(seed.made), ...frame }).map(([name, table]) => [name, rowsOf(table)]),
  )
}

function restore(kept: Tables) {
  if (kept.form?.[0] !== FORM) throw new Error('an older backend wrote it')
  const { shop, made } = seeded()
  for (const [name, ids] of kept.known as Frame['known']) {
    const table = partOf(shop, name) as Map<Key, unknown> | undefined
    const gone = ids.find((id) => !table?.has(id))
    if (gone) throw new Error(`the shop has no ${name} ${gone} any more`)
  }
  for (const [name, table] of Object.entries(made))
    if (kept[name]) Object.assign(store, { [name]: tableLike(table, kept[name]) })
  store.lastId += SPARE_IDS
  apply(kept.changes as Change[], store)
}

// ---- saving ----

let keep: (() => void) | undefined
let isOwed = false
let isStuck = false

/** Requires the store to be saved before the next reply, because that reports a payment or a refund. */
export function saveBeforeReply() {
  isOwed = true
}

function write() {
  try {
    keep?.()
    isStuck = false
  } catch (error) {
    if (!isStuck) console.warn(`What shoppers do can't be kept: ${(error as Error).message}`)
    isStuck = true
  }
}

/** Saves the store if `saveBeforeReply` was called. Returns false if that failed. */
export function saveIfNeeded() {
  if (!isOwed) return true
  isOwed = false
  write()
  return !isStuck
}

/** Whether the last save failed, so that nothing may change now. */
export const isSaveFailing = () => isStuck

/** Restores the saved data. Returns false if there are none; data that cannot be used are put aside. */
function takeUp(database: Database) {
  const { found, folder } = database
  if (!Object.keys(found).length) {
    // Where older versions, which had no database, saved the data.
    const older = join(folder, 'store')
    if (existsSync(older)) console.warn(`${older} can't be used: an older backend wrote it. It stays there.`)
    return false
  }
  try {
    restore(found)
    return true
  } catch (error) {
    resetStore()
    console.warn(`${database.copyAside()} can't be used: ${(error as Error).message}`)
    return false
  }
}

/**
 * Restores the data of the last run, and saves the store regularly from now on. `isRestored` is false if there were no
 * usable data.
 */
export function keepStore(database: Database): { isKnown: boolean; stop: () => void } {
  let timer: NodeJS.Timeout

  function goOn() {
    const began = performance.now()
    write()
    // Saving blocks all requests, so it should take no more than 1% of the time.
    const wait = Math.max(PACE, (performance.now() - began) * 100)
    timer = setTimeout(goOn, Math.min(SLOWEST, wait)).unref()
  }

  function stop() {
    clearTimeout(timer)
    process.off('exit', stop)
    write()
    keep = undefined
    database.close()
  }

  const isKnown = takeUp(database)
  keep = () => database.keep(everything())
  timer = setTimeout(goOn, PACE).unref()
  process.on('exit', stop)
  return { isKnown, stop }
}
