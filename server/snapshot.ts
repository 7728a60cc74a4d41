import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { deserialize, serialize } from 'node:v8'
import { fresh, resetStore, seededAt, store } from './store'

/** Raise it when a record of `made` changes its form: what an older backend left is then put aside. */
const FORM = 9
const PACE = 1000
/** Nobody should lose more than this when the machine stops. */
const SLOWEST = 5000
/** The last ids may have been given after the last snapshot. Nobody gets them again. */
const SPARE_IDS = 1000

type Key = string | number
type Change = [path: Key[], value: unknown]

interface Snapshot {
  form: number
  made: object
  /** What shopping changed in the shop's own records. */
  changes: Change[]
  /** The shop's records that `made` may speak of. */
  known: [table: string, ids: Key[]][]
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null
const partsOf = (value: object) =>
  (value instanceof Map ? [...value] : Object.entries(value)) as [Key, unknown][]
const partOf = (value: unknown, key: Key) =>
  value instanceof Map ? value.get(key) : (value as Record<Key, unknown> | undefined)?.[key]

/** The values in which a tree of records has come to differ. A record that it holds twice is looked at once. */
function changesIn(value: unknown, before: unknown, path: Key[] = [], seen = new Set()): Change[] {
  if (!isRecord(value) || !isRecord(before)) return Object.is(value, before) ? [] : [[path, value]]
  if (Array.isArray(value) && value.length !== (before as unknown[]).length) return [[path, value]]
  if (seen.has(value)) return []
  seen.add(value)
  return partsOf(value).flatMap(([key, part]) => changesIn(part, partOf(before, key), [...path, key], seen))
}

function apply(changes: Change[], to: object) {
  for (const [path, value] of changes) {
    const key = path.at(-1)!
    const record = path.slice(0, -1).reduce<unknown>(partOf, to)
    if (record instanceof Map) record.set(key, value)
    else if (isRecord(record)) Object.assign(record, { [key]: value })
  }
}

const tables = (shop: object) =>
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

function takeSnapshot(): Buffer {
  const seed = seeded()
  const now = (part: object) => Object.fromEntries(Object.keys(part).map((key) => [key, partOf(store, key)]))
  const shop = now(seed.shop)
  const snapshot: Snapshot = {
    form: FORM,
    made: now(seed.made),
    changes: changesIn(shop, seed.shop),
    known: tables(shop),
  }
  return serialize(snapshot)
}

function restore(content: Buffer) {
  const { form, made, changes, known } = deserialize(content) as Snapshot
  if (form !== FORM) throw new Error('an older backend wrote it')
  const { shop } = seeded()
  for (const [name, ids] of known) {
    const table = partOf(shop, name) as Map<Key, unknown> | undefined
    const gone = ids.find((id) => !table?.has(id))
    if (gone) throw new Error(`the shop has no ${name} ${gone} any more`)
  }
  Object.assign(store, made)
  store.lastId += SPARE_IDS
  apply(changes, store)
}

/**
 * Takes up what people left in this folder, and from now on keeps there what they do. Whether anything was there;
 * what can't be taken up is put aside.
 */
export function keepStore(folder: string): { isKnown: boolean; stop: () => void } {
  const file = join(folder, 'store')
  let written: Buffer | undefined
  let timer: NodeJS.Timeout

  function write() {
    const content = takeSnapshot()
    if (written?.equals(content)) return
    written = content
    try {
      // Whoever ends in the middle leaves the old file whole.
      writeFileSync(`${file}.new`, content, { mode: 0o600 })
      renameSync(`${file}.new`, file)
    } catch (error) {
      console.warn(`What shoppers do is not kept: ${(error as Error).message}`)
    }
  }

  function goOn() {
    const began = performance.now()
    write()
    // However much there is to keep, others hardly notice.
    const wait = Math.max(PACE, (performance.now() - began) * 100)
    timer = setTimeout(goOn, Math.min(SLOWEST, wait)).unref()
  }

  function read() {
    if (!existsSync(file)) return false
    try {
      restore(readFileSync(file))
      return true
    } catch (error) {
      resetStore()
      renameSync(file, `${file}.old`)
      console.warn(`The shop begins anew, as ${file} can't be used: ${(error as Error).message}`)
      return false
    }
  }

  mkdirSync(folder, { recursive: true, mode: 0o700 })
  const isKnown = read()
  timer = setTimeout(goOn, PACE).unref()
  process.on('exit', write)
  return {
    isKnown,
    stop() {
      clearTimeout(timer)
      process.off('exit', write)
      write()
    },
  }
}
