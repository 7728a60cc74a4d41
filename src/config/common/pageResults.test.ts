import { beforeEach, expect, it, vi } from 'vitest'
import type { Page } from '@/kit/stack'

const stack = vi.hoisted(() => ({ pages: [{}], opens: true }))
vi.mock('@/kit/stack', () => ({ pages: () => stack.pages, topPage: () => stack.pages.at(-1) }))
vi.mock('./navigation', () => ({ navigateTo: () => stack.opens && stack.pages.push({}) }))
const { returnResult, pendingResult, openForResult } = await import('./pageResults')

beforeEach(() => Object.assign(stack, { pages: [{}], opens: true }))

it('returns each result to the page that requested it if several pages wait for one', () => {
  const [address, place] = [vi.fn(), vi.fn()]
  openForResult('/addresses', 'mealAddress', address)
  openForResult('/map', 'place', place)
  returnResult('place', {})
  stack.pages.pop()
  returnResult('mealAddress', false)
  expect(place.mock.calls).toEqual([[{}]])
  expect(address.mock.calls).toEqual([[false]])
})

it('ignores a double tap, and returns a late result only to the page that requested it', () => {
  const [first, second] = [vi.fn(), vi.fn()]
  openForResult('/map', 'place', first)
  stack.opens = false
  openForResult('/map', 'place', second)
  const form = stack.pages.pop() as Page
  returnResult('place', {})
  expect(first).not.toHaveBeenCalled()
  returnResult('place', {}, form)
  expect(first).toHaveBeenCalledOnce()
  expect(second).not.toHaveBeenCalled()
})

it('a page that is rebuilt after a reload gets the result that was chosen meanwhile', () => {
  const address = { id: 2, area_name: '', address: '', name: '', mobile: '' }
  stack.pages = [{}, {}]
  returnResult('address', address)
  stack.pages.pop()
  expect(pendingResult('address')).toBe(address)
  expect(pendingResult('invoice')).toBeUndefined()
  stack.pages.push({})
  expect(pendingResult('address')).toBeUndefined()
})
