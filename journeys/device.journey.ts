import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { expect, pageOf, test } from './phone'

const writer = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')

async function codeFor(text: string) {
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(writer)).buffer } })
  const { image } = await writeBarcode(text, { format: 'QRCode', scale: 6 })
  return { name: 'code.png', mimeType: 'image/png', buffer: Buffer.from(await image!.arrayBuffer()) }
}

test('a code in a picture leads to its page and says where the user came from', async ({ page, backend }) => {
  const h5 = `http://127.0.0.1:${Number(new URL(backend.url).port) + 1}`
  await page.goto('/#/pages/tab/tab')
  await page.getByRole('button', { name: '扫码' }).click()
  const scanner = page.getByRole('dialog', { name: '扫一扫' })
  const choosing = page.waitForEvent('filechooser')
  await scanner.getByRole('button', { name: '相册' }).click()
  const code = await codeFor(`${h5}/pages/shangpin/shangpin_details?id=5&channel_id=77`)
  const asked = page.waitForRequest((request) =>
    decodeURIComponent(request.url()).includes('"channel_id":"77"'),
  )
  await (await choosing).setFiles(code)
  await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  await asked
})

test.describe('on an iPhone', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)' })

  test('a push message is shown, and a tap opens its page and is reported', async ({ page, backend }) => {
    await page.goto('/#/pages/tab/tab')
    await page.getByRole('button', { name: '同意', exact: true }).click()
    const jump = '/pages/shangpin/shangpin_details?id=5'
    const payload = { title: '到货了', content: '您等的茶壶到了', jump, task_id: 7 }
    await expect(async () => {
      const { apps } = (await backend.post('/dev/push', { payload })) as { apps: number }
      expect(apps).toBe(1)
    }).toPass()
    const report = page.waitForRequest(/pushtask\.click/)
    await page.getByText(payload.content).first().click()
    expect((await report).postDataJSON()).toMatchObject({ id: 7 })
    await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  })
})
