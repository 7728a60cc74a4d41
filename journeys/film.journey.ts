import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { expect, withCamera, goBack, pageOf, setHidden, skipTapGuards, test } from './phone'

test.use(withCamera)

/** Type, length and colour strength of all saved films, the oldest first. */
const savedFilms = (page: Page) =>
  page.evaluate(async () => {
    const answer = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((done, fail) => {
        request.onsuccess = () => done(request.result)
        request.onerror = fail
      })
    const base = await answer(indexedDB.open('files'))
    const kept = (await answer(base.transaction('files').objectStore('files').getAll())) as {
      file: Blob
      at: number
    }[]
    const films = []
    for (const { file } of kept.sort((a, b) => a.at - b.at)) {
      const video = document.createElement('video')
      video.muted = true
      video.src = URL.createObjectURL(file)
      await video.play()
      video.pause()
      const sheet = document.createElement('canvas').getContext('2d')!
      sheet.drawImage(video, 0, 0, 300, 150)
      const { data } = sheet.getImageData(0, 0, 300, 150)
      let colour = 0
      for (let at = 0; at < data.length; at += 4) colour += Math.abs(data[at]! - data[at + 1]!)
      films.push({ type: file.type, seconds: video.duration, colour: colour / (data.length / 4) })
    }
    return films
  })

async function recordFilm(page: Page) {
  const recorder = pageOf(page, 'pages-live/record-video/record')
  await recorder.getByRole('button', { name: '同意' }).click()

  await recorder.getByRole('button', { name: '拍摄' }).click()
  await expect(recorder.getByRole('timer')).toContainText(/([3-9]|\d\d)\.\d/)
  await recorder.getByRole('button', { name: '停止' }).click()
  // The back button closes the sheet over the film, and keeps the film.
  await recorder.getByRole('button', { name: '滤镜' }).click()
  await goBack(page)
  await recorder.getByRole('button', { name: '拍好了' }).click()

  const editor = pageOf(page, 'pages-live/record-video/recordEdit')
  await editor.getByRole('button', { name: '滤镜' }).click()
  await editor.getByRole('button', { name: '超脱' }).click()
  await editor.getByRole('slider').fill('100')
  await editor.locator('canvas').click({ position: { x: 100, y: 200 } })
  await editor.getByRole('button', { name: '下一步' }).click()
}

test('a recorded film is exported with its filter', async ({ page, backend }) => {
  // Rendering is slow without a graphics card.
  test.slow()
  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/record')
  await recordFilm(page)

  await expect.poll(async () => (await savedFilms(page)).length, { timeout: 30_000 }).toBe(2)
  const [taken, finished] = await savedFilms(page)
  expect(finished!.type).toBe('video/mp4')
  expect(taken!.seconds).toBeGreaterThan(3)
  expect(Math.abs(finished!.seconds - taken!.seconds)).toBeLessThan(0.5)
  expect(finished!.colour).toBeLessThan(taken!.colour * 0.8)
})

test('a film is published with its goods, found and liked by a friend, and deleted', async ({
  page,
  friend,
  backend,
}) => {
  test.slow()
  const TITLE = '一团泥怎么站起来'
  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/personalHome')
  const home = pageOf(page, 'pages-live/record-video/personalHome')
  await home.getByText('发布作品').click()
  await home.getByRole('button', { name: '拍视频' }).click()
  await recordFilm(page)

  const form = pageOf(page, 'pages-live/record-video/release')
  await form.getByLabel('标题').fill(TITLE)
  await form.getByText('#添加话题').click()
  await pageOf(page, 'pages-live/found/topic').getByText('柴烧').click()
  await skipTapGuards(page)
  await form.getByText('种草/我的商品').click()
  const goods = pageOf(page, 'pages-live/found/associated_goods')
  await goods.getByText('听山青釉提梁壶').click()
  await goods.getByRole('button', { name: '确定' }).click()
  await expect(form.getByText('种草/我的商品（1）')).toBeVisible()

  // Going back to the editor clears nothing in the form.
  await skipTapGuards(page)
  await page.goBack()
  await pageOf(page, 'pages-live/record-video/recordEdit').getByRole('button', { name: '下一步' }).click()
  await expect(form.getByText('视频已生成，可以发布啦！')).toBeVisible({ timeout: 60_000 })
  // The first reply is lost. The second attempt must not publish another film.
  await backend.post('/dev/faults', [{ method: 'video.create', kind: 'lose' }])
  await form.getByRole('button', { name: '发布' }).click()
  await expect(page.getByText('你有待发布作品,是否继续?')).toBeVisible()
  await backend.post('/dev/faults', [])
  await page.getByRole('button', { name: '确认' }).click()
  await expect(home.getByText(TITLE)).toHaveCount(1)

  await backend.post('/dev/time', { seconds: 10 })
  await friend.goto('/#/pages/tab/live_list')
  await friend.getByRole('dialog', { name: '青少年模式' }).getByRole('button', { name: '知道了' }).click()
  await pageOf(friend, 'pages/tab/live_list').getByText(TITLE).click()
  const reel = pageOf(friend, 'pages-live/zhibo/video_detail').getByRole('region', { name: TITLE })
  await expect(reel.getByText('听山青釉提梁壶')).toBeVisible()
  await expect
    .poll(() => reel.locator('video').evaluate((film: HTMLVideoElement) => film.currentTime))
    .toBeGreaterThan(0)
  await reel.getByRole('button', { name: '点赞' }).click()
  await expect(reel.getByRole('button', { name: '点赞' })).toHaveText('1')
  await reel.getByRole('button', { name: '关注' }).click()
  await expect(reel.getByRole('button', { name: '关注' })).toHaveCount(0)

  await skipTapGuards(page)
  await home.getByText(TITLE).click()
  const own = pageOf(page, 'pages-live/zhibo/video_detail')
  await expect(own.getByRole('region', { name: TITLE }).getByRole('button', { name: '点赞' })).toHaveText('1')
  await own.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(home.getByText('我的橱窗好物')).toBeVisible()
  await expect(home.getByText(TITLE)).toHaveCount(0)
})

const PLACE = '+31.2304+121.4737/'

/** A film with a place. Its index is at the end of the file, as phones write it. */
async function filmWithPlace() {
  const film = await readFile('public/static/video/dusk.mp4')
  const start = film.indexOf('moov') - 4
  const oldIndex = film.subarray(start + 8, start + film.readUInt32BE(start))
  const box = (name: string, ...content: Buffer[]) => {
    const head = Buffer.alloc(8)
    head.writeUInt32BE(8 + Buffer.concat(content).length)
    head.write(name, 4, 'latin1')
    return Buffer.concat([head, ...content])
  }
  const place = box('\xa9xyz', Buffer.from([0, PLACE.length, 0x15, 0xc7]), Buffer.from(PLACE))
  film.write('free', start + 4)
  return Buffer.concat([film, box('moov', oldIndex, box('udta', place))])
}

/** Chooses a film from the album, and goes on to the form that publishes it. */
async function chooseFilm(page: Page) {
  await page.goto('/#/pages-live/record-video/personalHome')
  const home = pageOf(page, 'pages-live/record-video/personalHome')
  await home.getByText('发布作品').click()
  const chooser = page.waitForEvent('filechooser')
  await home.getByRole('button', { name: '添加视频' }).click()
  const film = { name: 'a.mp4', mimeType: 'video/mp4', buffer: await filmWithPlace() }
  await (await chooser).setFiles(film)
  const editor = pageOf(page, 'pages-live/record-video/recordEdit')
  await editor.getByRole('button', { name: '下一步' }).click()
  const form = pageOf(page, 'pages-live/record-video/release')
  await expect(form.getByText('视频已生成，可以发布啦！')).toBeVisible({ timeout: 60_000 })
  return { home, editor, form }
}

test('a published film does not contain the place where it was taken', async ({ page, backend }) => {
  await backend.signIn(page)
  const { home, form } = await chooseFilm(page)
  await form.getByLabel('标题').fill('黄昏')
  await form.getByRole('button', { name: '发布' }).click()
  await home.getByText('黄昏').click()
  const player = pageOf(page, 'pages-live/zhibo/video_detail').locator('video').first()
  await expect(player).toHaveJSProperty('readyState', 4)
  const published = await page.request.get(await player.evaluate((film: HTMLVideoElement) => film.currentSrc))
  expect((await published.body()).includes(PLACE)).toBe(false)
})

test('a film whose export was interrupted goes back to the editor, not to its previous version', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  const { editor, form } = await chooseFilm(page)
  await goBack(page)
  await editor.getByRole('button', { name: '滤镜' }).click()
  await editor.getByRole('button', { name: '超脱' }).click()
  await editor.locator('canvas').click({ position: { x: 100, y: 200 } })
  await editor.getByRole('button', { name: '下一步' }).click()
  await expect(form.getByText(/视频生成中/)).toBeVisible()
  await page.reload()
  const confirm = page.getByRole('button', { name: '确认' })
  await expect(confirm).toBeVisible()
  await setHidden(page, true)
  await setHidden(page, false)
  await confirm.click()
  await expect(confirm).toHaveCount(0)
  await expect(editor.getByRole('button', { name: '下一步' })).toBeVisible()
})

test('a user who refuses the camera sees how to allow it, and the recorder closes', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.addInitScript(() => {
    localStorage.setItem('app.recordPact', 'true')
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  })
  await page.goto('/#/pages-live/record-video/record?type=video')
  await expect(page.getByText('需要摄像头权限')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(pageOf(page, 'pages-live/record-video/record')).toHaveCount(0)
})
