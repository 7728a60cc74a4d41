import { mkdtempSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import { orderOf, Shopper } from './buying/fixture'
import { keepStore } from './snapshot'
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

it('a write that was broken off leaves the last whole one', () => {
  store.users[0]!.nickname = '知微'
  expect(restart(() => writeFileSync(`${file()}.new`, readFileSync(file()).subarray(0, 999)))).toBe(true)
  expect(store.users[0]!.nickname).toBe('知微')
})

it.each<[what: string, spoil: () => void]>([
  ['half a file', () => writeFileSync(file(), readFileSync(file()).subarray(0, 999))],
  ['another file', () => writeFileSync(file(), 'no snapshot')],
])('%s is put aside, and the shop begins anew', (_what, spoil) => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  store.users[0]!.nickname = '知微'
  expect(restart(spoil)).toBe(false)
  expect(store.users[0]!.nickname).toBe('沈知微')
  expect(readFileSync(`${file()}.old`).length).toBeGreaterThan(0)
  expect(warn).toHaveBeenCalledOnce()
})

it('the shop begins anew when it lost something that may be in a cart', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  store.goods.set(1, { ...store.goods.get(1001)!, id: 1 })
  expect(restart()).toBe(false)
})
