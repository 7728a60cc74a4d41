import { beforeEach, expect, it, vi } from 'vitest'

const HOUR = 3600_000
const START = Date.parse('2026-05-01T10:00:00Z')

let shopTime: () => number
let syncShopTime: (seconds: number, asked: number) => void
/** The real time, which the phone does not know. */
let real: number

beforeEach(async () => {
  vi.useFakeTimers({ now: START - HOUR })
  vi.resetModules()
  ;({ shopTime, syncShopTime } = await import('./shopTime'))
  real = START
})

function pass(ms: number) {
  real += ms
  vi.advanceTimersByTime(ms)
}
function sleep(ms: number) {
  real += ms
  vi.setSystemTime(Date.now() + ms)
}
const setClock = (by: number) => vi.setSystemTime(Date.now() + by)

function ask(there = 0, back = 0) {
  const asked = Date.now()
  pass(there)
  const told = Math.floor(real / 1000)
  pass(back)
  syncShopTime(told, asked)
}

it('uses the phone’s time until the first reply', () => {
  expect(shopTime()).toBe(START - HOUR)
  ask()
  expect(shopTime()).toBe(START)
})

it('uses the time of the fastest reply', () => {
  ask(0, 4000)
  expect(shopTime()).toBe(real - 4000)
  ask(4000, 0)
  expect(shopTime()).toBe(real)
  ask(0, 4000)
  pass(700)
  ask()
  expect(shopTime()).toBe(real)
})

it('continues while the phone sleeps, and after its clock is set back', () => {
  ask()
  sleep(8 * HOUR)
  expect(shopTime()).toBe(real)
  ask()
  setClock(-2 * HOUR)
  expect(shopTime()).toBe(real)
})

it.each([
  ['the phone’s clock was set forward', () => setClock(2 * HOUR)],
  ['the server’s clock was set back', () => (real -= 60_000)],
])('corrects the time with the next reply after %s', (_, change) => {
  ask()
  change()
  expect(shopTime()).not.toBe(real)
  ask(2000)
  expect(shopTime()).toBe(real)
})
