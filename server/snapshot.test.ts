import {
  appendFileSync,
  copyFileSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmdirSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import { OrderStatus } from '../src/contract/codes'
import { advance } from './buying/clock'
import { orderOf, Shopper } from './buying/fixture'
import { setStatus } from './buying/setStatus'
import { isKept, keepStore, owe } from './snapshot'
import { resetStore, store } from './store'

let folder: string
const file = () => join(folder, 'store')

beforeEach(() => {
  resetStore()
  folder = mkdtempSync(join(tmpdir(), 'shop-'))
})

/** Ends the backend and starts it again; what happens to the file meanwhile is up to the test. */
function restart(meanwhile = () => {}) {
  keepStore(folder).stop()
  resetStore()
  meanwhile()
  const kept = keepStore(folder)
  kept.stop()
  return kept.isKnown
}

it('what people did is there after a restart, and the shop is today’s', async () => {
  const sku = () => store.skus.get(100101)!
  const { stock } = sku()
  const shopper = new Shopper()
  const number = await shopper.order(orderOf(100101, { nums: 2 }))
  await shopper.ask('user.addbrowsing', { type: 3, target_id: store.articles.keys().next().value! })
  const [{ views }, order, lastId] = [[...store.articles.values()][0]!, store.orders.at(-1), store.lastId]

  expect(restart()).toBe(true)
  expect(order?.id).toBe(number)
  expect(store.orders).toEqual([order])
  expect(sku()).toMatchObject({ stock: stock - 2 })
  expect(store.goods.get(1001)!.skus[0]).toBe(sku())
  expect([...store.articles.values()][0]!.views).toBe(views)
  expect(store.lastId).toBeGreaterThan(lastId)
})

/** The first user gets a name, and another one after a restart. Then something happens to the file. */
function renamedTwice(spoil: () => void) {
  for (const name of ['知微', '微']) {
    const kept = keepStore(folder)
    store.users[0]!.nickname = name
    kept.stop()
    resetStore()
  }
  spoil()
  keepStore(folder).stop()
  return store.users[0]!.nickname
}

it('what was added to the file last may be broken off: all before it is there', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  expect(renamedTwice(() => appendFileSync(file(), readFileSync(file()).subarray(0, 99)))).toBe('微')
  expect(warn).toHaveBeenCalledOnce()
})

it.each<[what: string, spoil: (content: Buffer) => Buffer]>([
  ['half a file', (content) => content.subarray(0, 999)],
  ['another file', () => Buffer.from('no snapshot')],
  ['a file with one other bit', (content) => content.fill(content[500]! ^ 1, 500, 501)],
])('%s is put aside, and the last good copy takes its place', (_what, spoil) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  expect(renamedTwice(() => writeFileSync(file(), spoil(readFileSync(file()))))).toBe('知微')
  expect(readdirSync(folder).filter((name) => /^store\.\d/.test(name))).toHaveLength(1)
})

/** Starts again from what is on the disk at this moment. */
function crash(kept: { stop: () => void }) {
  const left = mkdtempSync(join(tmpdir(), 'shop-'))
  copyFileSync(file(), join(left, 'store'))
  kept.stop()
  resetStore()
  keepStore(left).stop()
}

it('while the disk takes nothing, nothing changes and no payment is confirmed; then all of it is written', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const kept = keepStore(folder)
  const paid = () => (owe(), isKept())
  expect(paid()).toBe(true)
  renameSync(file(), `${file()}.away`)
  mkdirSync(file())
  store.users[0]!.nickname = '知微'
  expect(paid()).toBe(false)
  const shopper = new Shopper()
  await expect(shopper.ask('user.addbrowsing', { type: 3, target_id: 1 })).rejects.toThrow('系统繁忙')
  expect(await shopper.ask('user.info', {})).toMatchObject({ data: { nickname: '知微' } })
  rmdirSync(file())
  renameSync(`${file()}.away`, file())
  expect(paid()).toBe(true)
  crash(kept)
  expect(store.users[0]!.nickname).toBe('知微')
})

it('a refund is on the disk before it is told', async () => {
  const kept = keepStore(folder)
  const shopper = new Shopper()
  const order_id = await shopper.order(orderOf(100301, { nums: 2 }))
  setStatus(order_id, OrderStatus.received, shopper.now)
  const { id } = store.orders.at(-1)!.parts[0]!.lines[0]!
  const item = { id, product_status: 2, nums: 1, reason: '商品有瑕疵', refund: 0 as const, images: '' }
  await shopper.ask('order.addaftersalesv2', { type: 1, order_id, merchant_id: 101, items: [item] })
  isKept()
  advance(shopper.now + 600)
  isKept()
  crash(kept)
  expect(store.cases.at(-1)!.refund).toBeGreaterThan(0)
})

it('the shop begins anew when it lost something that may be in a cart', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  store.goods.set(1, { ...store.goods.get(1001)!, id: 1 })
  expect(restart()).toBe(false)
})
