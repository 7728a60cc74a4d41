import type { Page } from '@playwright/test'
import { generate } from 'lean-qr'
import { toSvgSource } from 'lean-qr/extras/svg'
import { expect, goBack, pageOf, test } from './phone'

const open = (page: Page, url: string, route = 'pages/webview') =>
  page.goto(`/#/${route}?url=${encodeURIComponent(JSON.stringify({ url }))}`)

const expectOnTop = (page: Page, route: string) => expect(pageOf(page, route)).toBeVisible()

/** Opens the H5 page with buttons for commands of the bridge, over the main tab page. */
async function openBridgePage(page: Page, backend: string) {
  const port = Number(new URL(backend).port)
  await page.goto('/#/pages/tab/tab')
  await expectOnTop(page, 'pages/tab/tab')
  await open(page, `${backend.replace(String(port), String(port + 1))}/trial`)
  const h5 = pageOf(page, 'pages/webview').frameLocator('#iframe')
  await expect(h5.getByText('已连接 · 已登录')).toBeVisible()
  return {
    ask: (name: string) => h5.getByRole('button', { name }).click(),
    answerTo: (name: string) => h5.getByRole('listitem').filter({ hasText: name }).locator('pre'),
  }
}

async function pictureOfCode(page: Page, text: string) {
  const sheet = await page.context().newPage()
  await sheet.setContent(toSvgSource(generate(text), { width: 300, height: 300 }))
  const buffer = await sheet.locator('svg').screenshot()
  await sheet.close()
  return { name: 'code.png', mimeType: 'image/png', buffer }
}

test('one of our own H5 pages reads the storage, scans a code and gets the location', async ({
  page,
  backend,
  context,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.25, longitude: 120.16 })
  await backend.signIn(page)
  const { ask, answerTo } = await openBridgePage(page, backend.url)

  await ask('读取全部')
  await expect(answerTo('读取全部')).toContainText('journey_login')
  await ask('写入一项')
  await ask('读取一项')
  await expect(answerTo('读取一项')).toHaveText('"来自 H5"')

  await ask('当前位置')
  await expect(answerTo('当前位置')).toContainText('"state": true')
  await ask('地图导航')
  await expect(page.getByText('腾讯地图')).toBeVisible()
  await page.getByText('取消').click()

  await ask('扫一扫')
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册' }).click()
  await (await chooser).setFiles(await pictureOfCode(page, 'table 12'))
  await expect(answerTo('扫一扫')).toContainText('table 12')
})

test('an H5 page pays and shares, and the shared link does not contain the login', async ({
  page,
  backend,
}) => {
  await page.addInitScript(() => {
    navigator.share = async ({ url } = {}) => void (document.title = url!)
  })
  await backend.signIn(page)
  const { ask, answerTo } = await openBridgePage(page, backend.url)

  await ask('微信支付')
  await expect(page.getByText('暂不支持微信支付')).toBeVisible()
  await expect(answerTo('微信支付')).toContainText('"payStatus": false')
  await ask('支付宝支付')
  await page.getByText('确认支付').click()
  await expect(answerTo('支付宝支付')).toContainText('"payStatus": true')

  const h5Page = /^http:[^?]+:\d+\/trial$/
  await ask('直接分享')
  await page.getByText('用其他应用分享').click()
  await expect(page).toHaveTitle(h5Page)
  await page.evaluate(() => (document.title = ''))
  await ask('分享面板')
  await page.getByText('朋友圈').click()
  // The sheet for a friend can still be closing.
  await page.getByRole('dialog', { name: '分享到朋友圈' }).getByText('用其他应用分享').click()
  await expect(page).toHaveTitle(h5Page)
})

test('an H5 page opens and closes pages of the app', async ({ page, backend }) => {
  await backend.signIn(page)
  const { ask } = await openBridgePage(page, backend.url)
  await ask('改标题')
  await expect(page.getByRole('heading', { name: '听山窑' })).toBeVisible()
  await ask('打开设置')
  await expectOnTop(page, 'topic/setting/setting')
  await goBack(page)
  await expectOnTop(page, 'pages/webview')
  await pageOf(page, 'pages/webview').getByRole('button', { name: '返回' }).click()
  await expectOnTop(page, 'pages/tab/tab')

  for (const [command, route] of [
    ['goback', 'pages/tab/tab'],
    ['gohome', 'pages/tab/tab'],
    ['switchTab', 'pages/tab/live_list'],
    ['reLaunch', 'pages/tab/tab'],
  ] as const) {
    const again = await openBridgePage(page, backend.url)
    await again.ask(command)
    await expectOnTop(page, route)
  }
})

test('other web pages get neither the login nor a reply from the bridge', async ({ page, backend }) => {
  await page.route('https://news.example/**', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<p></p><script>
        addEventListener('message', () => (document.querySelector('p').textContent = 'answered'))
        for (const cmd of ['onload', 'asyncStorage', 'gohome'])
          parent.postMessage({ platform: 'vomo-front', cmd, func: cmd }, '*')
      </script>`,
    }),
  )
  await backend.signIn(page)
  await open(page, 'https://news.example/today?__force=h5')
  const frame = pageOf(page, 'pages/webview').frameLocator('#iframe')
  await expect(frame.locator('script')).toBeAttached()
  await page.waitForTimeout(1000)
  await expect(frame.locator('p')).toHaveText('')
  expect(page.frames()[1]!.url()).toBe('https://news.example/today?__force=h5')
  const host = pageOf(page, 'pages/webview').getByRole('heading')
  await expect(host).toHaveText('news.example')

  // `url_webview` has no bar: another site could pass for a page of the app there.
  await page.goto('/#/pages/tab/tab')
  await open(page, 'https://news.example/login', 'topic/setting/url_webview')
  await expect(host).toHaveText('news.example')
})
