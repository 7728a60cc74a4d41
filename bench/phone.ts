import { chromium, type Browser, type CDPSession, type Page } from '@playwright/test'
import { chromiumPath } from '../build/chromium'

/** Network and processor of the phone that Lighthouse simulates: a slow mobile network, and a quarter of the speed. */
const SLOW_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: (1.6 * 1024 * 1024) / 8,
  uploadThroughput: (750 * 1024) / 8,
}
const CPU_SLOWDOWN = 4

export interface Phone {
  page: Page
  cdp: CDPSession
  close(): Promise<void>
}

export const openBrowser = () => chromium.launch({ executablePath: chromiumPath() })

export async function newPhone(browser: Browser): Promise<Phone> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
  })
  const page = await context.newPage()
  const cdp = await context.newCDPSession(page)
  await cdp.send('Network.enable')
  return { page, cdp, close: () => context.close() }
}

export async function slowDown({ cdp }: Phone, isSlow = true) {
  const fast = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: -1 }
  await cdp.send('Network.emulateNetworkConditions', isSlow ? SLOW_NETWORK : fast)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: isSlow ? CPU_SLOWDOWN : 1 })
}

/** Uses touch events: with a mouse, the browser would also look for the element under the pointer at each step. */
export async function swipe(cdp: CDPSession, from: number, to: number) {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    cdp.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 195, y }] })
  const step = Math.sign(to - from) * 50
  await touch('touchStart', from)
  for (let y = from + step; y !== to; y += step) {
    await touch('touchMove', y)
    await new Promise((done) => setTimeout(done, 8))
  }
  await touch('touchEnd')
}

export function median(values: number[]) {
  return values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)]!
}

/** In MB. */
export async function scriptMemory({ cdp }: Phone) {
  await cdp.send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp.send('Runtime.getHeapUsage')
  return usedSize / 1024 ** 2
}

interface TraceEvent {
  name: string
  ph: string
  pid: number
  tid: number
  tdur?: number
  args: { name?: string }
}

export interface Work {
  /** Duration of the longest task, and of all tasks together, in ms. */
  longest: number
  busy: number
}

/**
 * Measures the tasks of a page's main thread during an action. Counts only their CPU time, not the time in which other
 * programs run.
 */
export async function measureWork(browser: Browser, page: Page, action: () => Promise<void>): Promise<Work> {
  await browser.startTracing(page, { categories: ['toplevel'] })
  await action()
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as {
    traceEvents: TraceEvent[]
  }
  const mainThreads = traceEvents.filter(({ args }) => args.name === 'CrRendererMain')
  const works = mainThreads.map(({ pid, tid }) => {
    const tasks = traceEvents.filter((event) => event.pid === pid && event.tid === tid && event.ph === 'X')
    const times = tasks.filter(({ name }) => name.endsWith('RunTask')).map(({ tdur = 0 }) => tdur / 1000)
    return { longest: Math.max(0, ...times), busy: times.reduce((sum, time) => sum + time, 0) }
  })
  return works.toSorted((one, other) => other.busy - one.busy)[0]!
}
