import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CartContents, CartItem } from '@/contract/cart'
import { liveCart, type LiveCart } from './liveCart'

const PAUSE = 500
const SLOW = 100

/** Quantities on the server, by line. */
let server: Record<number, number>
let sent: [id: number, nums: number][]
let isOnline: boolean
let cart: LiveCart

const later = <Value>(value: () => Value) =>
  new Promise<Value>((done) => setTimeout(() => done(value()), SLOW))

const load = () =>
  later((): CartContents | false => {
    const list = Object.entries(server).map(([id, nums]) => ({ id: Number(id), nums }) as CartItem)
    return isOnline && { list, markupbuy_acts: {} }
  })

const shown = () => Object.fromEntries(cart.shown!.list.map(({ id, nums }) => [id, nums]))

function setNums(id: number, nums: number) {
  const send = () => {
    sent.push([id, nums])
    return later(() => {
      const isAccepted = isOnline && nums < 10
      if (isAccepted) server[id] = nums
      return isAccepted
    })
  }
  cart.change({ ids: [id], to: { nums }, send }, PAUSE)
}

beforeEach(async () => {
  vi.useFakeTimers()
  server = { 1: 1, 2: 1 }
  sent = []
  isOnline = true
  cart = liveCart(load)
  void cart.sync()
  await vi.runAllTimersAsync()
})
afterEach(() => vi.useRealTimers())

test('sends quick changes of a line once, and those of another line as well', async () => {
  setNums(1, 2)
  setNums(1, 3)
  setNums(2, 5)
  setNums(1, 4)
  expect(shown()).toEqual({ 1: 4, 2: 5 })
  await vi.advanceTimersByTimeAsync(PAUSE - 1)
  expect(sent).toEqual([])
  await vi.runAllTimersAsync()
  expect(sent).toEqual([
    [2, 5],
    [1, 4],
  ])
  expect(cart.isSettled).toBe(true)
})

test('shows a new change while an older one is being sent', async () => {
  setNums(1, 2)
  await vi.advanceTimersByTimeAsync(PAUSE + SLOW / 2)
  setNums(1, 3)
  for (let time = 0; time < 2 * PAUSE; time += SLOW / 2) {
    await vi.advanceTimersByTimeAsync(SLOW / 2)
    expect(shown()[1]).toBe(3)
  }
  expect(server[1]).toBe(3)
})

test('reverts a refused change, also without a connection, and reports it to the checkout', async () => {
  setNums(1, 10)
  setNums(2, 2)
  const checkout = cart.sync()
  await vi.runAllTimersAsync()
  expect(await checkout).toBe(false)
  expect(shown()).toEqual({ 1: 1, 2: 2 })

  isOnline = false
  setNums(2, 3)
  expect(shown()[2]).toBe(3)
  await vi.runAllTimersAsync()
  expect(shown()[2]).toBe(2)
  expect(cart.isSettled).toBe(false)
})
