/*
 * Checks how `repaginate` cuts server pages into smaller ones, using mocked loaders whose replies
 * can fail or arrive late. The tests share a pattern: `take(1, …)` fills the pool, and later calls
 * use up what is left in it, so the order of the calls matters.
 */
import { expect, test, vi } from 'vitest'
import { repaginate } from './repaginate'

const numbers = (from: number, count: number) => Array.from({ length: count }, (_, n) => from + n)

test('divides large pages into small ones, also across their borders', async () => {
  const pages = [numbers(1, 25), numbers(26, 10), []]
  const load = vi.fn(async (page: number) => pages[page - 1]!)
  const take = repaginate(load)
  expect(await take(1, 10)).toEqual(numbers(1, 10))
  expect(await take(2, 10)).toEqual(numbers(11, 10))
  expect(load).toHaveBeenCalledTimes(1)
  // Only 21 to 25 are left in the pool, so page 2 is loaded to complete the ten rows, and 31 to 35
  // remain.
  expect(await take(3, 10)).toEqual(numbers(21, 10))
  // Five rows are too few, so page 3 is requested; being empty, it ends the loop and the short
  // rest is returned.
  expect(await take(4, 10)).toEqual(numbers(31, 5))
  expect(await take(1, 10)).toEqual(numbers(1, 10))
})

test('ignores a page that arrives after a refresh', async () => {
  const load = vi.fn().mockResolvedValue(numbers(1, 10))
  const take = repaginate<number>(load)
  await take(1, 10)
  let reply = (_rows: number[]) => {}
  load.mockReturnValueOnce(new Promise((done) => (reply = done)))
  // The pool is empty after the first ten rows, so this call requests page 2 at once and takes the
  // pending promise. The refresh below then gets the default reply.
  const late = take(2, 10)
  await take(1, 10)
  reply(numbers(11, 10))
  expect(await late).toBe(false)
  load.mockResolvedValueOnce(numbers(11, 10))
  expect(await take(2, 10)).toEqual(numbers(11, 10))
  // The ignored reply has not advanced the page counter, so page 2 is requested again instead of
  // page 3.
  expect(load).toHaveBeenLastCalledWith(2)
})

test('repeats a failed page without losing rows', async () => {
  const load = vi.fn().mockResolvedValueOnce(numbers(1, 15)).mockResolvedValueOnce(false)
  const take = repaginate<number>(load)
  await take(1, 10)
  // The failure returns before anything is taken from the pool: 11 to 15 stay there, and the
  // repeated page 2 completes them up to 20.
  expect(await take(2, 10)).toBe(false)
  load.mockResolvedValueOnce(numbers(16, 15))
  expect(await take(2, 10)).toEqual(numbers(11, 10))
})

test('keeps the rows of a page that arrives after a failed refresh', async () => {
  let reply = (_rows: number[]) => {}
  const load = vi.fn().mockResolvedValueOnce(numbers(1, 15))
  const take = repaginate<number>(load)
  await take(1, 10)
  // The pending promise goes to page 2 and `false` to the refresh, in the order of the calls.
  load.mockReturnValueOnce(new Promise((done) => (reply = done))).mockResolvedValueOnce(false)
  const late = take(2, 10)
  await take(1, 10)
  reply(numbers(16, 15))
  // The late reply is dropped, but the failed refresh has not replaced the pool. Rows 11 to 15 are
  // still there when page 2 is loaded again.
  await late
  load.mockResolvedValueOnce(numbers(16, 15))
  expect(await take(2, 10)).toEqual(numbers(11, 10))
})
