import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Database, Tables } from './database'
import { day } from './seed/time'
import { fresh, resetStore, seededAt, seedFrom, store } from './store'

/** Raise it when a record of `made` changes its form: what an older backend left is then put aside. */
const FORM = 12
const PACE = 1000
/** Nobody should lose more than this when the machine stops. */
const SLOWEST = 5000
/** The last ids may have been given after the last snapshot. Nobody gets them again. */
const SPARE_IDS = 1000

type Key = string | number
/** Without a value where there is none any more. */
type Change = { path: Key[]; value?: unknown }

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null
const partsOf = (value: object) =>
  (value instanceof Map ? [...value] : Object.entries(value)) as [Key, unknown][]
const partOf = (value: unknown, key: Key) =>
  value instanceof Map ? value.get(key) : (value as Record<Key, unknown> | undefined)?.[key]

/** The values in which a tree of records has come to differ. A record that it holds twice is looked at once. */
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
/** Everything as the seed gave it. */
let sown = sow()

function seeded() {
  if (sown.at !== seededAt) sown = sow()
  return sown
}

/** Each day gives the shop's offers their dates anew, as a restart would. What shopping has changed stays. */
export function renewShop(now: number) {
  const today = day(now, 0)
  if (today <= seededAt) return
  const before = seeded().shop
  seedFrom(today)
  apply(changesIn(seeded().shop, before), store)
}

type Rows = unknown[]
/** A table's rows. What is no table is a row of its own. */
const rowsOf = (table: unknown): Rows =>
  table instanceof Map || table instanceof Set || Array.isArray(table)
    ? [...(table as Iterable<unknown>)]
    : [table]

/** The rows as a table of the same kind as another one. */
function tableLike(other: unknown, rows: Rows): unknown {
  if (other instanceof Map) return new Map(rows as [Key, unknown][])
  if (other instanceof Set) return new Set(rows)
  return Array.isArray(other) ? rows : rows[0]
}

/** What is kept beside the tables of `made`. */
interface Frame {
  form: number
  /** What shopping changed in the shop's own records. */
  changes: Change[]
  /** The shop's records that `made` may speak of. */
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

// ---- on the disk ----

let keep: (() => void) | undefined
let isOwed = false
let isStuck = false

/** What is told next has to be on the disk before, such as a payment or a refund. */
export function saveBeforeReply() {
  isOwed = true
}

/** Writes down what has changed. */
function write() {
  try {
    keep?.()
    isStuck = false
  } catch (error) {
    if (!isStuck) console.warn(`What shoppers do can't be kept: ${(error as Error).message}`)
    isStuck = true
  }
}

/** To be asked before anything is told: false when it had to be on the disk, and is not. */
export function saveIfNeeded() {
  if (!isOwed) return true
  isOwed = false
  write()
  return !isStuck
}

/** Nothing can be written at this time, so nothing should change. */
export const isSaveFailing = () => isStuck

/** Whether people have left something that can be taken up. What can't is put aside. */
function takeUp(database: Database) {
  const { found, folder } = database
  if (!Object.keys(found).length) {
    // Backends before the first with a database kept it there.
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

/** Takes up what people left in a folder, and from now on keeps there what they do. Whether anything was there. */
export function keepStore(database: Database): { isKnown: boolean; stop: () => void } {
  let timer: NodeJS.Timeout

  function goOn() {
    const began = performance.now()
    write()
    // However much there is to keep, others hardly notice.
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
