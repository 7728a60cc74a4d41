import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, test } from './phone'

async function expectOnTop(page: Page, route: string) {
  const top = pageOf(page, route)
  await expect(top).toBeVisible()
  await expect(top.locator('.page-wait')).toHaveCount(0)
}

test('the first start shows the guide pictures, then the home page', async ({ page }) => {
  await page.goto('/')
  await expectOnTop(page, 'pages/guide/guide')
  await page.getByRole('button', { name: /^跳过/ }).click()
  await expectOnTop(page, 'pages/tab/tab')
})

test('a new user sees the survey only once', async ({ page, backend }) => {
  await backend.post('/dev/settings', { survey: true })
  await page.goto('/')
  const step = page.locator('.survey-step:not([inert])')
  const next = () => step.getByRole('button', { name: /^(我选好了|完成)/ }).click()
  await page.getByRole('button', { name: '女生' }).click()
  await next()
  await page.getByRole('button', { name: '26–35岁' }).click()
  await next()
  await expect(step.getByRole('button', { name: /^完成/ })).toBeDisabled()
  await page.getByRole('button', { name: '花器' }).click()
  await page.getByRole('button', { name: '茶器' }).click()
  await next()
  await expectOnTop(page, 'pages/tab/tab')
  const answer = await page.evaluate(() => JSON.parse(localStorage['app.guideForm']))
  expect(answer).toEqual({ ac_id: 1, gender: 2, tags: '30,31,32' })
  await page.goto('about:blank')
  await page.goto('/')
  await expectOnTop(page, 'pages/guide/guide')
})

test('the app starts although the server sends no survey, settings or pictures', async ({
  page,
  backend,
}) => {
  await backend.post('/dev/sparing', { leaves: 'optional' })
  await page.goto('/')
  await page.getByRole('button', { name: /^跳过/ }).click()
  await expectOnTop(page, 'pages/tab/tab')
  await expect(page.getByRole('button', { name: '扫码' })).toBeVisible()
})

test('the start page reports a missing connection and continues once there is one', async ({
  page,
  backend,
}) => {
  await page.clock.install()
  await backend.post('/dev/faults', [{ method: 'guide.index', kind: 'fail' }])
  await page.goto('/')
  await expectOnTop(page, 'pages/guide/index')
  const failure = page.getByRole('alertdialog', { name: '网络连接失败' })
  await expect(async () => {
    await page.clock.runFor(2000)
    await expect(failure).toBeVisible({ timeout: 100 })
  }).toPass()
  await backend.post('/dev/faults', [])
  await page.clock.runFor(2000)
  await expectOnTop(page, 'pages/guide/guide')
})

test('a launch link opens its page once, after the start pages', async ({ page }) => {
  const link = encodeURIComponent('vomo://extinfoNew/pages/shangpin/shangpin_details?id=1001')
  await page.goto(`/?launch=${link}`)
  await page.getByRole('button', { name: /^跳过/ }).click()
  await expectOnTop(page, 'pages/shangpin/shangpin_details')
  expect(page.url()).toMatch(/\/#\/pages\/shangpin\/shangpin_details\?id=1001$/)
  await page.reload()
  await expectOnTop(page, 'pages/shangpin/shangpin_details')
  await goBack(page)
  await expectOnTop(page, 'pages/tab/tab')
})

test('shared content opens instead of the start pages', async ({ page }) => {
  await page.clock.install()
  const query = `?type=one_page&id=3&name=${encodeURIComponent('茶 & 器')}`
  await page.goto(`/?launch=${encodeURIComponent(query)}`)
  await expectOnTop(page, 'pages-live/found/one_page')
  await page.clock.runFor(6000)
  await expectOnTop(page, 'pages-live/found/one_page')
  expect(new URLSearchParams(page.url().split('?')[1]).get('name')).toBe('茶 & 器')
})

test('an expired login opens the login page once, over the current page', async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem('app.token', '"long gone"'))
  await page.goto('/#/pages/tab/tab')
  await expectOnTop(page, 'pages/login/login')
  await expect(page.locator('[data-route="pages/login/login"]')).toHaveCount(1)
  await goBack(page)
  await expectOnTop(page, 'pages/tab/tab')
})

test('the back button, the forward button and a reload restore each page with its position', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  const visit = async (address: string) => {
    await page.evaluate((to) => (location.hash = to), address)
    await expectOnTop(page, address.slice(1).split('?')[0]!)
  }
  const place = async () => (await page.getByText('签到有礼').boundingBox())!.y
  await page.goto('/#/pages/tab/tab')
  // The page may be too short to scroll before its goods have loaded.
  await expect(page.locator('.waterfalls-card').first()).toBeAttached()
  const top = await place()
  await page.mouse.move(200, 400)
  await page.mouse.wheel(0, 300)
  await expect.poll(place).toBe(top - 300)
  await visit('/pages/order/my_order?type=1')
  await visit('/pages/my/coupon')
  await goBack(page)
  await expectOnTop(page, 'pages/order/my_order')
  await page.goForward()
  await expectOnTop(page, 'pages/my/coupon')
  await goBack(page)
  await expectOnTop(page, 'pages/order/my_order')
  await goBack(page)
  await expectOnTop(page, 'pages/tab/tab')
  expect(await place()).toBe(top - 300)
  await page.goForward()
  await expectOnTop(page, 'pages/order/my_order')
  await page.reload()
  await expectOnTop(page, 'pages/order/my_order')
  expect(page.url()).toContain('type=1')
  await goBack(page)
  await expectOnTop(page, 'pages/tab/tab')
})

const links = [
  ['pages/shangpin/shangpin_details', '?id=1001', 'goods.getdetial'],
  ['pages/home/pinpaijie', '?id=101', 'merchant.getdetail'],
  ['pages/home/pinpaijie', '?id=101', 'v2merdeco.index'],
  ['pages/food/dish_home', '?s_id=203', 'v2foods.index'],
  ['pages/tab/live_list', '', 'discover.synthesis'],
  ['pages-boost/coupon/coupon_center', '', 'couponcenter.index'],
  ['pages-live/zhibo/video_detail', '?id=1', 'video.detail'],
] as const
for (const [route, query, method] of links)
  test(`${method} for ${route} is requested once, before the app has loaded`, async ({ page }) => {
    const asked: string[] = []
    page.on('request', (request) => void asked.push(request.url()))
    await page.goto(`/#/${route}${query}`)
    await expectOnTop(page, route)
    await page.waitForLoadState('networkidle')
    const times = asked.flatMap((url, at) => (url.includes(`method=${method}&`) ? at : []))
    expect(times).toHaveLength(1)
    expect(times[0]).toBeLessThan(asked.findIndex((url) => url.includes('method=user.getsetting&')))
  })

test('the second tap of a double tap hits neither a new page nor the page below a closing one', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/topic/setting/address')
  /** Repeats the last tap as soon as a page starts to move. Returns the page that receives it. */
  const tapAgain = (phase: string) =>
    page.evaluate(
      (moving) =>
        new Promise((tell) => {
          let place = {}
          const note = ({ clientX, clientY }: MouseEvent) => (place = { clientX, clientY })
          document.addEventListener('click', note, { capture: true, once: true })
          new MutationObserver((_, observer) => {
            if (!document.querySelector(moving)) return
            observer.disconnect()
            let heard: string | undefined
            const hear = ({ target }: Event) =>
              (heard = (target as Element).closest<HTMLElement>('.page')?.dataset.route)
            document.addEventListener('click', hear, { once: true })
            const thing = document.elementFromPoint(innerWidth / 2, innerHeight / 2)
            thing?.dispatchEvent(new MouseEvent('click', { ...place, bubbles: true, cancelable: true }))
            document.removeEventListener('click', hear)
            tell(heard)
          }).observe(document, { subtree: true, childList: true, attributeFilter: ['class'] })
        }),
      phase,
    )
  const onArrival = tapAgain('.page.is-entering')
  await page.getByRole('button', { name: '添加' }).click()
  expect(await onArrival).toBeUndefined()
  const editor = pageOf(page, 'topic/setting/add_address')
  await expect(editor).toBeVisible()
  const onLeaving = tapAgain('.page.is-leaving')
  await editor.getByRole('button', { name: '返回' }).click()
  expect(await onLeaving).toBe('topic/setting/add_address')
  await expect(pageOf(page, 'topic/setting/address')).toBeVisible()
})
