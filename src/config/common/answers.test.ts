import { beforeEach, expect, it, vi } from 'vitest'
import type { Page } from '@/kit/stack'

const stack = vi.hoisted(() => ({ pages: [{}], opens: true }))
vi.mock('@/kit/stack', () => ({ pages: () => stack.pages, topPage: () => stack.pages.at(-1) }))
vi.mock('./navigation', () => ({ navigateTo: () => stack.opens && stack.pages.push({}) }))
const { answer, answered, ask } = await import('./answers')

beforeEach(() => Object.assign(stack, { pages: [{}], opens: true }))

it('a choice goes to the page that asked, also while it is asked for something else itself', () => {
  const [address, place] = [vi.fn(), vi.fn()]
  ask('/addresses', 'mealAddress', address)
  ask('/map', 'place', place)
  answer('place', {})
  stack.pages.pop()
  answer('mealAddress', false)
  expect(place.mock.calls).toEqual([[{}]])
  expect(address.mock.calls).toEqual([[false]])
})

it('the second half of a double tap asks nothing, and who has left answers only for the page it was', () => {
  const [first, second] = [vi.fn(), vi.fn()]
  ask('/map', 'place', first)
  stack.opens = false
  ask('/map', 'place', second)
  const form = stack.pages.pop() as Page
  answer('place', {})
  expect(first).not.toHaveBeenCalled()
  answer('place', {}, form)
  expect(first).toHaveBeenCalledOnce()
  expect(second).not.toHaveBeenCalled()
})

it('a page that a reload has built anew begins with what was chosen for it meanwhile', () => {
  const address = { id: 2, area_name: '', address: '', name: '', mobile: '' }
  stack.pages = [{}, {}]
  answer('address', address)
  stack.pages.pop()
  expect(answered('address')).toBe(address)
  expect(answered('invoice')).toBeUndefined()
  stack.pages.push({})
  expect(answered('address')).toBeUndefined()
})
