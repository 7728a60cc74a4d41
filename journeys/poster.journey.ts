import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import type { Page } from '@playwright/test'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { expect, pageOf, test } from './phone'

const wasm = createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm')

async function readCode(picture: Buffer) {
  prepareZXingModule({ overrides: { wasmBinary: (await readFile(wasm)).buffer as ArrayBuffer } })
  const [code] = await readBarcodes(new Uint8Array(picture), { formats: ['QRCode'] })
  return code?.text
}

const link =
  'https://shop.example/pages/shangpin/shangpin_details?id=7&is_share=1&invitecode=QX77&channel_id=3'

/** Opens the share page as the page of an item does, and taps the button for the poster. */
async function shareGoods(page: Page) {
  await page.goto('/#/pages/tab/tab')
  await pageOf(page, 'pages/tab/tab').waitFor()
  await page.evaluate((url) => {
    const picture = '/img/goods/teapot.celadon.mist.svg'
    const goods = {
      title: '提梁壶',
      name: '提梁壶',
      summary: '',
      image_url: picture,
      share_img: picture,
      url,
    }
    localStorage.setItem('app.$shareObjPage', JSON.stringify(goods))
    location.hash = '#/pages/model/share'
  }, link)
  await page.getByRole('button', { name: '生成海报' }).click()
}

test('the code on a saved poster contains the shared link', async ({ page }) => {
  await shareGoods(page)
  const saving = page.waitForEvent('download')
  await page.getByRole('button', { name: '保存至相册' }).click()
  expect(await readCode(await readFile(await (await saving).path()))).toBe(link)
  await expect(page).toHaveURL(/pages\/tab\/tab/)
})

test('a poster that cannot be created shows an error and closes', async ({ page, backend }) => {
  await backend.signIn(page)
  await backend.post('/dev/faults', [{ method: 'images.upload', kind: 'refuse' }])
  await shareGoods(page)
  await expect(page.getByText('海报生成失败')).toBeVisible()
  await expect(page.getByText('正在生成海报')).toBeHidden()
  await expect(page).toHaveURL(/pages\/tab\/tab/)
})
