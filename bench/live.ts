import { setTimeout as sleep } from 'node:timers/promises'
import type { Browser, Page } from '@playwright/test'
import { WebSocket } from 'ws'
import type { Backend } from './backend'
import { median, newPhone } from './phone'

/** Live room that the anchor can open for a shop. */
const ROOM = 700
const ANCHOR = { token: 'bench_anchor', mobile: '13800000001' }
const VIEWERS = 50
const MEASURING_TIME = 15_000

/** The picture of the simulated camera changes between black and white at this interval, in ms. */
const COLOUR_INTERVAL = 4000
const SAMPLES = 8

/** Replaces the camera by a picture that depends on the time, so that its delay can be measured at the viewer. */
const simulateCamera = (page: Page) =>
  page.addInitScript((interval) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1280, height: 720 })
    const pen = canvas.getContext('2d')!
    setInterval(() => {
      pen.fillStyle = Math.floor(Date.now() / interval) % 2 ? '#fff' : '#000'
      pen.fillRect(0, 0, canvas.width, canvas.height)
    }, 20)
    const sound = new AudioContext().createMediaStreamDestination()
    navigator.mediaDevices.getUserMedia = (wanted) =>
      Promise.resolve(wanted?.video ? canvas.captureStream() : sound.stream)
  }, COLOUR_INTERVAL)

async function goLive(browser: Browser, url: string) {
  const phone = await newPhone(browser)
  const { page } = phone
  await fetch(`${url}/dev/session`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(ANCHOR),
  })
  await page.addInitScript((token) => localStorage.setItem('app.token', JSON.stringify(token)), ANCHOR.token)
  await simulateCamera(page)
  await page.goto(`${url}/#/pages-live/zhibo/live_pusher?id=${ROOM}`)
  await page.getByRole('button', { name: '开始直播' }).click()
  await page.getByRole('timer').waitFor()
  return phone
}

/** Delay of the picture that a viewer sees, in ms, at each change of its colour. */
const measureDelays = (page: Page) =>
  page.evaluate(
    ([turn, turns]) =>
      new Promise<number[]>((done) => {
        const film = document.querySelector<HTMLVideoElement>('.live-stream video')!
        const pen = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!
        const delays: number[] = []
        let before: boolean | undefined
        const timer = setInterval(() => {
          pen.drawImage(film, 0, 0, 1, 1)
          const isWhite = pen.getImageData(0, 0, 1, 1).data[0]! > 127
          if (before !== undefined && isWhite !== before) delays.push(Date.now() % turn!)
          before = isWhite
          if (delays.length < turns!) return
          clearInterval(timer)
          done(delays)
        }, 20)
      }),
    [COLOUR_INTERVAL, SAMPLES],
  )

/** CPU load of the server for one live stream while it has `viewers` additional viewers, in percent of a core. */
async function measureServerLoad(backend: Backend, viewers: number) {
  const address = `${backend.url.replace('http', 'ws')}/ws/watch?id=${ROOM}`
  let bytes = 0
  const sockets = Array.from({ length: viewers }, () => {
    const socket = new WebSocket(address)
    return socket.on('message', (data: Buffer) => (bytes += data.length))
  })
  await sleep(2000)
  const before = await backend.cpuTime()
  await sleep(MEASURING_TIME)
  const share = ((await backend.cpuTime()) - before) / MEASURING_TIME
  for (const socket of sockets) socket.terminate()
  if (!bytes) throw new Error('The viewers received no film.')
  return share * 100
}

/** Streams from one phone to another. Returns the delay in ms, and the server's load with few and with many viewers. */
export async function measureLive(browser: Browser, backend: Backend) {
  const anchor = await goLive(browser, backend.url)
  const viewer = await newPhone(browser)
  await viewer.page.goto(`${backend.url}/#/pages-live/zhibo/live_player?id=${ROOM}&isShare=1`)
  await viewer.page.locator('.live-stream video:not(.unseen)').waitFor()
  const delays = await measureDelays(viewer.page)
  const alone = await measureServerLoad(backend, 1)
  const crowded = await measureServerLoad(backend, VIEWERS)
  await viewer.close()
  await anchor.close()
  return { delay: median(delays), alone, crowded }
}
