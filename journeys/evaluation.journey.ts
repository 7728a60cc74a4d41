/*
 * Checks what happens after a purchase: evaluating an item, sending pictures and following
 * parcels. An evaluation is refused once and then accepted, and must show up in the user's own
 * list and on the page of the item. Uploaded pictures are fetched back from the server and
 * measured, so the tests judge what was stored and not what the phone showed. Each test begins
 * signed in.
 */
import { randomBytes } from 'node:crypto'
import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { expect, goBack, pageOf, test } from './phone'

const LIST = 'pages/order/my_order'
const GOODS = '雨后苔痕藤条香薰'
const WORDS = '像刚下过雨的院子，客人进门都会多站一会儿。'

const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)
/**
 * The pictures differ in name only; their content does not matter to the tests that use them.
 */
const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: PIXEL })

test.beforeEach(async ({ backend, page }) => {
  await backend.signIn(page)
})

test('the page of an item shows an evaluation with its pictures', async ({ page, backend }) => {
  await page.goto(`/#/${LIST}?type=4`)
  const list = pageOf(page, LIST)
  await list.locator('.pending-order').filter({ hasText: GOODS }).click()

  const form = pageOf(page, 'pages/order/assess')
  await form.getByRole('radiogroup', { name: '描述相符' }).getByRole('radio', { name: '4星' }).click()
  await form.getByRole('textbox', { name: '评价' }).fill(WORDS)
  const choosing = page.waitForEvent('filechooser')
  await form.getByRole('button', { name: '添加图片' }).click()
  await (await choosing).setFiles([photo('a.png'), photo('b.png')])
  // Both pictures must be in the form before it is sent.
  await expect(form.getByRole('button', { name: /^图片/ })).toHaveCount(2)

  // A refusal clears no field, and a double tap sends one request.
  const post = form.getByRole('button', { name: '提交评价' })
  // Only the next request is refused. The one after it goes through.
  await backend.post('/dev/faults', [{ method: 'user.orderevaluate', kind: 'refuse', times: 1 }])
  const posted: unknown[] = []
  page.on('response', (response) => {
    if (response.url().includes('orderevaluate')) posted.push(response)
  })
  await post.click()
  // Waits for the refusal to arrive. Checked sooner, the field would still be full in any case.
  await expect.poll(() => posted.length).toBe(1)
  await expect(form.getByRole('textbox', { name: '评价' })).toHaveValue(WORDS)
  await post.dblclick()
  await expect(page.getByText('评论成功')).toBeVisible()

  await expect(list.locator('.pending-order').first()).toBeVisible()
  // One refused and one accepted reply. A double tap that sent two requests would make it three.
  expect(posted).toHaveLength(2)
  // An evaluated item leaves the list of those still waiting.
  await expect(list.locator('.pending-order').filter({ hasText: GOODS })).toHaveCount(0)
  await list.getByRole('button', { name: '已评价' }).click()
  await expect(list.locator('.own-comment').first()).toContainText(WORDS)

  await page.goto('/#/pages/shangpin/shangpin_details?id=1505')
  const review = pageOf(page, 'pages/shangpin/shangpin_details').locator('article').filter({ hasText: WORDS })
  await expect(review.getByRole('button', { name: /^图片/ })).toHaveCount(2)
})

/** Uploads a picture with a refund, and returns what the server has saved. */
async function uploadPicture(page: Page, buffer: Buffer) {
  await page.goto('/#/pages/order/refund')
  // Both waits begin before the tap, since the upload starts as soon as a file is chosen.
  const [choosing, sent] = [page.waitForEvent('filechooser'), page.waitForResponse(/images\.upload/)]
  await pageOf(page, 'pages/order/refund').getByRole('button', { name: '点击上传' }).click()
  const album = await choosing
  // Safari can lose the choice if the input is not in the document.
  const input = page.locator('input[type=file]')
  await expect(input).toHaveCount(1)
  await album.setFiles({ name: 'a.jpg', mimeType: 'image/jpeg', buffer })
  // The input must be removed again after the choice, or each upload would leave one behind.
  await expect(input).toHaveCount(0)
  const { data } = (await (await sent).json()) as { data: { url: string } }
  return sharp(await (await fetch(data.url)).arrayBuffer()).metadata()
}

// The pixels are random, 64 * 64 * 3 = 12,288 bytes, and noise compresses badly. In sharp, IFD3 is
// the block for the GPS tags.
test('an uploaded photo does not contain the location where it was taken', async ({ page }) => {
  // Strongly compressed, so that the copy made by the app is larger. The app must send that copy all the same.
  const buffer = await sharp(randomBytes(64 * 64 * 3), { raw: { width: 64, height: 64, channels: 3 } })
    .withExif({ IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '31/1 14/1 0/1' } })
    .jpeg({ quality: 10 })
    .toBuffer()
  // sharp leaves exif undefined when a picture has no such block, so this rules out other camera
  // data as well.
  expect((await uploadPicture(page, buffer)).exif).toBeUndefined()
})

test('the text of a long screenshot stays readable', async ({ page }) => {
  const create = { width: 1080, height: 12_000, channels: 3, background: 'white' } as const
  const buffer = await sharp({ create }).jpeg().toBuffer()
  // Both sides shrink to two thirds: 1080 to 720 and 12,000 to 8000. Limiting the long side to
  // 1920, for example, would leave a width of about 173 pixels, too narrow to read.
  expect(await uploadPicture(page, buffer)).toMatchObject({ width: 720, height: 8000 })
})

test('an order in two parcels shows the tracking of each', async ({ page }) => {
  await page.goto(`/#/${LIST}?type=3`)
  const order = pageOf(page, LIST).locator('.order-card').filter({ hasText: '5个品种' })
  await order.getByRole('button', { name: '查看物流' }).click()
  const parcels = pageOf(page, 'pages/order/logistics').locator('.card')
  await expect(parcels).toHaveCount(2)
  // The second parcel is opened, so a page that showed the first one for both would fail.
  await parcels.last().getByRole('button', { name: '查看完整物流进度' }).click()
  const way = pageOf(page, 'pages/order/logistics_details')
  await expect(way.getByText('粗陶盖碗')).toBeVisible()
  await expect(way.getByText(/快件已揽收/)).toBeVisible()
  await goBack(page)
  await expect(parcels.first()).toBeVisible()
})
