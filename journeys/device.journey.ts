/*
 * Covers what reaches the app through the device: pictures with codes, an invitation that leads to
 * a login with Apple, and push messages. QR codes are drawn in the test and handed to the app's
 * file chooser as a picture from the album, so no camera is needed. What follows is checked in the
 * app and on the server, by the page that opens, the requests that are sent and the inviter's
 * count.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import type { Page } from '@playwright/test'
import { expect, pageOf, test } from './phone'

/**
 * An ES module has no require of its own. This one finds the file in the installed package.
 */
const writer = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')

type FilePayload = { name: string; mimeType: string; buffer: Buffer }

async function scan(page: Page, picture: FilePayload) {
  await page.goto('/#/pages/tab/tab')
  await page.getByRole('button', { name: '扫码' }).click()
  // The wait starts before the tap, since the chooser may open before the next line runs.
  const choosing = page.waitForEvent('filechooser')
  await page.getByRole('dialog', { name: '扫一扫' }).getByRole('button', { name: '相册' }).click()
  await (await choosing).setFiles(picture)
}

async function codeFor(text: string) {
  // The bytes come from the disk, so nothing has to be downloaded. They are copied because a Node
  // buffer can be a view into a larger block, and its .buffer would then hold foreign bytes too.
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(writer)).buffer } })
  const { image } = await writeBarcode(text, { format: 'QRCode', scale: 6 })
  return { name: 'code.png', mimeType: 'image/png', buffer: Buffer.from(await image!.arrayBuffer()) }
}

test('a QR code in a picture opens its page and sets the channel of the user', async ({ page, backend }) => {
  // The code holds an address on the port after the backend's: with a backend on port 4000 it
  // would be 4001.
  const h5 = `http://127.0.0.1:${Number(new URL(backend.url).port) + 1}`
  const code = await codeFor(`${h5}/pages/shangpin/shangpin_details?id=5&channel_id=77`)
  // Registered before the scan and awaited at the end, because the request may be sent before the
  // page is visible. The parameters are encoded in the address and have to be decoded before the
  // comparison.
  const asked = page.waitForRequest((request) =>
    decodeURIComponent(request.url()).includes('"channel_id":"77"'),
  )
  await scan(page, code)
  await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  await asked
})

test.describe('an iPhone without an account', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)' })

  test('a friend who scans an invitation and signs up with Apple is counted for the inviter', async ({
    page,
    backend,
  }) => {
    // Without a page this signs in the inviter on the server only. The phone stays a guest.
    await backend.signIn()
    const invited = async () => {
      const reply = await backend.post('/api?method=user.commission&token=journey_login')
      return (reply as { data: { month_invite: number } }).data.month_invite
    }
    // The count must start at zero, or the final 1 would not prove that this sign-up was counted.
    expect(await invited()).toBe(0)
    const h5 = `http://127.0.0.1:${Number(new URL(backend.url).port) + 1}`
    await page.goto('/#/pages/tab/tab')
    await page.getByRole('button', { name: '同意', exact: true }).click()
    await scan(page, await codeFor(`${h5}/?channel_id=2&invitecode=HE8K2M`))
    await page.waitForURL(/invitecode/)
    // A new hash changes the page without loading the document. The reload below does load it, so
    // the invitation has to outlast the app's memory.
    await page.evaluate(() => (location.hash = '/pages/login/login'))
    // The phone discards the page while the user looks into another app.
    await page.reload()
    const login = pageOf(page, 'pages/login/login')
    await login.getByRole('checkbox').click()
    await login.getByRole('button', { name: '通过 Apple 登录' }).click()
    await page.getByRole('button', { name: '用一个新账号登录' }).click()
    const form = pageOf(page, 'pages/login/applebind_phone')
    await form.getByLabel('手机号码').fill('13700000007')
    await form.getByRole('button', { name: '获取验证码' }).click()
    await expect(form.getByText(/重发/)).toBeVisible()
    await form.getByLabel('验证码', { exact: true }).fill(await backend.code('13700000007'))
    await form.getByRole('button', { name: '绑定' }).click()
    // Asked repeatedly, because the server may count the sign-up a moment after the tap.
    await expect.poll(invited).toBe(1)
  })
})

// Makes one test for each card. The card's name is part of the title, which keeps the titles
// distinct.
for (const [card, route, text] of [
  ['noodle-table', 'pages/food/dish_home', '桥头面馆'],
  ['pavilion-meals', 'pages/food/dish_fixed_set', '澜园 东门'],
] as const)
  test(`the card ${card} of an article can be scanned`, async ({ page, backend }) => {
    const reply = await fetch(`${backend.url}/img/code/${card}.svg`)
    const buffer = Buffer.from(await reply.arrayBuffer())
    await scan(page, { name: 'card.webp', mimeType: 'image/webp', buffer })
    await expect(pageOf(page, route)).toContainText(text)
  })

test.describe('on an iPhone', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)' })

  test('a push message is shown, and a tap on it opens its page and is reported', async ({
    page,
    backend,
  }) => {
    await page.goto('/#/pages/tab/tab')
    await page.getByRole('button', { name: '同意', exact: true }).click()
    const jump = '/pages/shangpin/shangpin_details?id=5'
    const payload = { title: '到货了', content: '您等的茶壶到了', jump, task_id: 7 }
    // The app may not be connected yet right after the consent. A push that reached 0 apps is sent
    // again until exactly one app gets it.
    await expect(async () => {
      const { apps } = (await backend.post('/dev/push', { payload })) as { apps: number }
      expect(apps).toBe(1)
    }).toPass()
    const report = page.waitForRequest(/pushtask\.click/)
    await page.getByText(payload.content).first().click()
    // The task_id of the push comes back as the id of the report.
    expect((await report).postDataJSON()).toMatchObject({ id: 7 })
    await expect(pageOf(page, 'pages/shangpin/shangpin_details')).toBeVisible()
  })
})
