import sharp from 'sharp'
import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, setHidden, test } from './phone'

/** Ten pictures in different greys, so that their order can be checked. */
const greys = Array.from({ length: 10 }, (_, n) => n * 25)
const pictures = () =>
  Promise.all(
    greys.map(async (grey, n) => {
      const ground = { r: grey, g: grey, b: grey }
      const picture = sharp({ create: { width: 600, height: 800, channels: 3, background: ground } })
      return { name: `${n}.png`, mimeType: 'image/png', buffer: await picture.png().toBuffer() }
    }),
  )

/** Closes the saved files' database when the app uses it next, as iPhones do while the app is in the background. */
const closeDatabase = (page: Page) =>
  page.evaluate(() => {
    const { transaction } = IDBDatabase.prototype
    IDBDatabase.prototype.transaction = function (...options) {
      this.close()
      IDBDatabase.prototype.transaction = transaction
      return this.transaction(...options)
    }
  })

/** Grey level and aspect ratio of each picture in the post. */
const readPictures = (page: Page, addresses: string[]) =>
  page.evaluate(
    (all) =>
      Promise.all(
        all.map(async (address) => {
          const picture = await createImageBitmap(await (await fetch(address)).blob())
          const pen = document.createElement('canvas').getContext('2d')!
          pen.drawImage(picture, 0, 0)
          return { grey: pen.getImageData(5, 5, 1, 1).data[0], shape: picture.width / picture.height }
        }),
      ),
    addresses,
  )

test('ten pictures are sorted, cropped and published as an image post', async ({ page, backend }) => {
  const TITLE = '从早上到天黑'
  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/personalHome')
  const home = pageOf(page, 'pages-live/record-video/personalHome')
  await home.getByText('发布作品').click()
  const chooser = page.waitForEvent('filechooser')
  await home.getByRole('button', { name: '添加照片' }).click()
  await (await chooser).setFiles(await pictures())

  const album = page.getByRole('dialog', { name: '选择图片' })
  const [first, third] = [
    await album.locator('li').nth(0).boundingBox(),
    await album.locator('li').nth(2).boundingBox(),
  ]
  const y = first!.y + first!.height - 10
  await page.mouse.move(first!.x + 10, y)
  await page.mouse.down()
  await page.waitForTimeout(500)
  await page.mouse.move(third!.x + 10, y, { steps: 8 })
  await page.mouse.up()
  await album.getByRole('button', { name: '下一步' }).click()

  const screen = pageOf(page, 'pages-live/found/full-screen')
  await expect(screen.getByText('1/10')).toBeVisible()
  // The user goes on two days later.
  await page.evaluate((later) => (Date.now = () => later), Date.now() + 2 * 86_400_000)
  await screen.getByRole('button', { name: '下一步' }).click()
  const form = pageOf(page, 'pages-live/found/release')
  await expect(form.getByRole('img')).toHaveCount(greys.length)
  await goBack(page)
  await screen.getByRole('button', { name: '裁剪' }).click()
  await screen.getByRole('button', { name: '1:1' }).click()
  await screen.getByRole('button', { name: '完成' }).click()
  await expect(screen.getByRole('dialog')).toHaveCount(0)
  await page.goForward()
  await expect(form.getByRole('img')).toHaveCount(greys.length)
  await form.getByLabel('标题').fill(TITLE)
  await form.getByLabel('正文').fill('按顺序看')
  await form.getByRole('button', { name: '#添加话题' }).click()
  const topic = pageOf(page, 'pages-live/found/topic').locator('.topic').first()
  const name = (await topic.textContent())!.slice(1)
  // A reload keeps the pictures and texts, and the choice made after it is not lost.
  await page.reload()
  await topic.click()
  await expect(form.getByRole('button', { name: `删除话题${name}` })).toBeVisible()
  await expect(form.getByLabel('标题')).toHaveValue(TITLE)
  await closeDatabase(page)
  // The first reply is lost. After a reload, the second attempt must not publish another post.
  await backend.post('/dev/faults', [{ method: 'video.image_txt_create', kind: 'lose' }])
  await form.getByRole('button', { name: '发布' }).click()
  await expect(page.getByText(/网络/)).toBeVisible()
  await backend.post('/dev/faults', [])
  await page.reload()
  await form.getByRole('button', { name: '发布' }).click()
  await expect(home.getByText(TITLE)).toHaveCount(1)
  await home.getByText(TITLE).click()

  await expect(pageOf(page, 'pages-live/found/cover_detail').getByText('按顺序看')).toBeVisible()
  const works = await page.request.get(
    `${backend.url}/api?method=video.videos&token=journey_login&merchant_id=1&user_type=2&page=1&limit=1`,
  )
  const [story] = ((await works.json()) as { data: { banner_imgs: string[] }[] }).data
  const seen = await readPictures(page, story!.banner_imgs)
  expect(seen.map(({ grey }) => grey)).toEqual([25, 50, 0, ...greys.slice(3)])
  expect(seen.slice(0, 2).map(({ shape }) => shape)).toEqual([1, 0.75])
})

test('an image post has the topic from whose page it was begun, and no picture that cannot be opened', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages-live/found/one_page?id=1')
  const topic = pageOf(page, 'pages-live/found/one_page')
  await topic.getByRole('button', { name: '立即发布' }).click()
  const chooser = page.waitForEvent('filechooser')
  await topic.getByRole('button', { name: '添加照片' }).click()
  // On some phones, the album is another app.
  await setHidden(page, true)
  await setHidden(page, false)
  const [picture] = await pictures()
  await (await chooser).setFiles([{ ...picture!, buffer: picture!.buffer.subarray(0, 20) }, picture!])
  await expect(page.getByText('无法打开这张图片')).toBeVisible()
  const screen = pageOf(page, 'pages-live/found/full-screen')
  await expect(screen.getByText('1/1')).toBeVisible()
  await screen.getByRole('button', { name: '下一步' }).click()
  await expect(
    pageOf(page, 'pages-live/found/release').getByRole('button', { name: /^删除话题/ }),
  ).toHaveCount(1)
})

test('no picture is missing after the code that prepares them could not be loaded', async ({
  page,
  backend,
}) => {
  await page.route(/\/mediaPicture/, (route) => route.abort(), { times: 1 })
  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/personalHome')
  const home = pageOf(page, 'pages-live/record-video/personalHome')
  async function choose() {
    await home.getByText('发布作品').click()
    const chooser = page.waitForEvent('filechooser')
    await home.getByRole('button', { name: '添加照片' }).click()
    await (await chooser).setFiles(await pictures())
  }
  await choose()
  await expect(page.getByText('网络错误,请重试')).toBeVisible()
  await choose()
  await expect(page.getByRole('dialog', { name: '选择图片' }).locator('li')).toHaveCount(greys.length)
})
