import type { Page } from '@playwright/test'
import config from '../playwright.config'
import { expect, pageOf, test } from './phone'

const { launchOptions } = config.use!

test.use({
  permissions: ['camera', 'microphone'],
  launchOptions: {
    ...launchOptions,
    args: [
      ...launchOptions!.args!,
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      '--autoplay-policy=no-user-gesture-required',
    ],
  },
})

/** Length and colourfulness of each film that the phone keeps, the oldest first. */
const keptFilms = (page: Page) =>
  page.evaluate(async () => {
    const answer = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((done, fail) => {
        request.onsuccess = () => done(request.result)
        request.onerror = fail
      })
    const base = await answer(indexedDB.open('films'))
    const kept = (await answer(base.transaction('films').objectStore('films').getAll())) as {
      film: Blob
      at: number
    }[]
    const films = []
    for (const { film } of kept.sort((a, b) => a.at - b.at)) {
      const video = document.createElement('video')
      video.muted = true
      video.src = URL.createObjectURL(film)
      await video.play()
      video.pause()
      const sheet = document.createElement('canvas').getContext('2d')!
      sheet.drawImage(video, 0, 0, 300, 150)
      const { data } = sheet.getImageData(0, 0, 300, 150)
      let colour = 0
      for (let at = 0; at < data.length; at += 4) colour += Math.abs(data[at]! - data[at + 1]!)
      films.push({ type: film.type, seconds: video.duration, colour: colour / (data.length / 4) })
    }
    return films
  })

test('a film is taken, gets a filter, and is finished with it', async ({ page, backend }) => {
  // Without a graphics chip a picture takes its time.
  test.slow()
  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/record')
  const recorder = pageOf(page, 'pages-live/record-video/record')
  await recorder.getByRole('button', { name: '同意' }).click()

  await recorder.getByRole('button', { name: '拍摄' }).click()
  await expect(recorder.getByRole('timer')).toContainText(/([3-9]|\d\d)\.\d/)
  await recorder.getByRole('button', { name: '停止' }).click()
  await recorder.getByRole('button', { name: '拍好了' }).click()

  const editor = pageOf(page, 'pages-live/record-video/recordEdit')
  await editor.getByRole('button', { name: '滤镜' }).click()
  await editor.getByRole('button', { name: '超脱' }).click()
  await editor.getByRole('slider').fill('100')
  await editor.locator('canvas').click({ position: { x: 100, y: 200 } })
  await editor.getByRole('button', { name: '下一步' }).click()

  await expect.poll(async () => (await keptFilms(page)).length, { timeout: 30_000 }).toBe(2)
  const [taken, finished] = await keptFilms(page)
  expect(finished!.type).toBe('video/mp4')
  expect(taken!.seconds).toBeGreaterThan(3)
  expect(Math.abs(finished!.seconds - taken!.seconds)).toBeLessThan(0.5)
  expect(finished!.colour).toBeLessThan(taken!.colour * 0.8)
})
