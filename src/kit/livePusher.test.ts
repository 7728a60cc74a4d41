import { expect, test, vi } from 'vitest'
import { isReloadBlocked } from './http'
import { createPusher } from './livePusher'

const film = vi.hoisted(() => ({ started: Promise.resolve(true), stop: vi.fn(() => Promise.resolve()) }))
vi.mock('./liveFilm', () => ({ sendFilm: () => film, filmType: () => 'video/mp4' }))
vi.mock('./film/stage', () => ({ createStage: () => ({ wake() {}, close() {} }) }))

test('stops sending if the anchor leaves while the live stream is starting', async () => {
  let begin = (_isLive: boolean) => {}
  film.started = new Promise((done) => (begin = done))
  const pusher = createPusher({} as HTMLCanvasElement, () => {})
  const started = pusher.startPush('')
  await Promise.resolve()
  pusher.close()
  begin(true)
  await started
  expect(film.stop).toHaveBeenCalled()
})

test('blocks a reload of the app during a live stream', async () => {
  const pusher = createPusher({} as HTMLCanvasElement, () => {})
  expect(isReloadBlocked()).toBe(false)
  await pusher.startPush('')
  expect(isReloadBlocked()).toBe(true)
  pusher.close()
  expect(isReloadBlocked()).toBe(false)
})
