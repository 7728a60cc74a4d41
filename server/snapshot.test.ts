import { cpSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import { OrderStatus } from '../src/contract/codes'
import { applyDueChanges } from './buying/dueChanges'
import { orderOf, Shopper } from './buying/fixture'
import { setStatus } from './buying/setStatus'
import { openDatabase } from './database'
import { seedPast } from './past'
import { countVisit } from './people/promotion'
import { saveIfNeeded, persistStore, saveBeforeReply } from './snapshot'
import { createTables, resetStore, seededAt, store, type Store } from './store'
import { passTime, thisSecond } from './time'

let folder: string
const start = (from = folder) => persistStore(openDatabase(from))

beforeEach(() => {
  resetStore()
  folder = mkdtempSync(join(tmpdir(), 'shop-'))
})

function restart() {
  start().stop()
  resetStore()
  const kept = start()
  kept.stop()
  return kept.isRestored
}

it('keeps orders, stock and views after a restart', async () => {
  const sku = () => store.skus.get(100101)!
  const { stock } = sku()
  const shopper = new Shopper()
  const number = await shopper.order(orderOf(100101, { nums: 2 }))
  await shopper.request('user.addbrowsing', { type: 3, target_id: store.articles.keys().next().value! })
  const [{ views }, order, lastId] = [[...store.articles.values()][0]!, store.orders.at(-1), store.lastId]

  expect(restart()).toBe(true)
  expect(order?.id).toBe(number)
  expect(store.orders).toEqual([order])
  expect(sku()).toMatchObject({ stock: stock - 2 })
  expect(store.goods.get(1001)!.skus[0]).toBe(sku())
  expect([...store.articles.values()][0]!.views).toBe(views)
  expect(store.lastId).toBeGreaterThan(lastId)
})

it('an announced flash sale starts on its day, also after a restart', async () => {
  const sales = async () => (await new Shopper(null).request('group.getlist', {})).data
  const announced = await sales()
  const tomorrow = Object.keys(announced)[1]!
  passTime(86400)
  restart()
  expect((await sales())[tomorrow]).toEqual(announced[tomorrow])
  passTime()
})

it('restores every record unchanged, and no deleted one', () => {
  const kept = start()
  seedPast(thisSecond())
  countVisit('HE3T7Q', 'somebody', thisSecond())
  saveBeforeReply()
  saveIfNeeded()
  store.comments.splice(1, 2)
  kept.stop()
  const { lastId } = store
  const made = () =>
    Object.keys(createTables(seededAt).made).map((name) => [name, store[name as keyof Store]])
  const before = made()
  resetStore()
  start().stop()
  store.lastId = lastId
  expect(made()).toEqual(before)
})

it.each<[what: string, spoil: (content: Buffer) => Buffer | string]>([
  ['half a file', (content) => content.subarray(0, content.length / 2)],
  ['another file', () => 'no database'],
  ['an empty file', () => ''],
  [
    'a broken record',
    (content) => Buffer.from(content.toString('latin1').replaceAll('"nickname"', 'x'.repeat(10)), 'latin1'),
  ],
])('replaces %s with the copy from the last start', (_what, spoil) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  for (const name of ['知微', '微']) {
    const kept = start()
    store.users[0]!.nickname = name
    kept.stop()
    resetStore()
  }
  const file = join(folder, 'store.db')
  writeFileSync(file, spoil(readFileSync(file)))
  start().stop()
  expect(store.users[0]!.nickname).toBe('知微')
  expect(readdirSync(folder).filter((name) => /^store\.\d+\w+\.db$/.test(name))).toHaveLength(1)
})

/** Restarts the server with the files as they are now. */
function crash(kept: { stop: () => void }) {
  const left = mkdtempSync(join(tmpdir(), 'shop-'))
  cpSync(folder, left, { recursive: true })
  kept.stop()
  resetStore()
  start(left).stop()
}

it('refuses changes and payments while the disk is full, and then saves everything', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const database = openDatabase(folder)
  const kept = persistStore(database)
  const paid = () => (saveBeforeReply(), saveIfNeeded())
  expect(paid()).toBe(true)
  const limit = (pages: number) => database['sqlite'].exec(`PRAGMA max_page_count = ${pages}`)
  limit(1)
  const nickname = '知微'.repeat(9999)
  store.users[0]!.nickname = nickname
  expect(paid()).toBe(false)
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('disk is full'))
  const shopper = new Shopper()
  await expect(shopper.request('user.addbrowsing', { type: 3, target_id: 1 })).rejects.toThrow('系统繁忙')
  expect(await shopper.request('user.info', {})).toMatchObject({ data: { nickname } })
  limit(1e6)
  expect(paid()).toBe(true)
  crash(kept)
  expect(store.users[0]!.nickname).toBe(nickname)
})

it('saves a refund before a reply reports it', async () => {
  const kept = start()
  const shopper = new Shopper()
  const order_id = await shopper.order(orderOf(100301, { nums: 2 }))
  setStatus(order_id, OrderStatus.received, shopper.now)
  const { id } = store.orders.at(-1)!.parts[0]!.lines[0]!
  const item = { id, product_status: 2, nums: 1, reason: '商品有瑕疵', refund: 0 as const, images: '' }
  await shopper.request('order.addaftersalesv2', { type: 1, order_id, merchant_id: 101, items: [item] })
  saveIfNeeded()
  applyDueChanges(shopper.now + 600)
  saveIfNeeded()
  crash(kept)
  expect(store.claims.at(-1)!.refund).toBeGreaterThan(0)
})

it('starts with new data if the seed has lost an item that may be in a cart', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  store.goods.set(1, { ...store.goods.get(1001)!, id: 1 })
  expect(restart()).toBe(false)
})
