/*
 * Checks the campaign pages: their goods and lists open, coupons ask for a login, taps are counted
 * and the posters load. Similar pages are covered by loops over tables, and going back after each
 * visit proves that the campaign stays open below. Tests that need a fresh start, for example
 * after signing in, use open instead of a plain change of address.
 */
import type { Page } from '@playwright/test'
import { expect, goBack, pageOf, test } from './phone'

/** Restarts the app with this page only, as a link does. */
async function open(page: Page, path: string) {
  // Without this detour only the part after the # would change, and the running app would keep its
  // pages.
  await page.goto('about:blank')
  await page.goto(`/#/${path}`)
}

/**
 * For each campaign, page is the last part of its route, list the button that opens a whole list,
 * and leads the route of that list.
 */
const topics = [
  { id: 1, page: '1212', name: '双十二年终盛典', list: '人气推荐', leads: 'pages/shangpin/shangpin_remen' },
  { id: 2, page: 'christmas', name: '圣诞暖冬', list: '圣诞限时购', leads: 'pages/xianshi/shangpin_xianshi' },
  { id: 3, page: 'yuandan', name: '元旦迎新', list: '助力假期出游', leads: 'pages-boost/boost/list' },
  { id: 4, page: 'nianhuo', name: '年货大街', list: '美味年货', leads: 'pages/shangpin/shangpin_remen' },
  { id: 5, page: 'qinziyou', name: '一起去春游', list: '人气推荐', leads: 'pages/shangpin/shangpin_remen' },
  { id: 6, page: 'yishu', name: '澄怀画展', list: '松石雅集', leads: 'pages/home/pinpaijie' },
  { id: 7, page: '618', name: '618年中盛夏', list: '一起拼', leads: 'pages-boost/spell_group/list' },
]

// Creates one test per row. The field page is renamed, because the test has a page of its own.
for (const { id, page: file, name, list, leads: target } of topics)
  test(`the campaign ${file} opens an item and a whole list, and stays open below them`, async ({ page }) => {
    // Enters through the jump page, which has to find the campaign by its number.
    await page.goto(`/#/topic/jump?id=${id}`)
    const topic = pageOf(page, `topic/page/${file}`)
    await expect(topic.getByRole('heading', { name })).toBeVisible()
    // A campaign can also have goods that are hidden.
    const cards = topic.locator('.topic-card').filter({ visible: true })
    const goods = (await cards.first().locator('.name').innerText()).trim()
    // A list above this card may have loaded since: finds the card by its name.
    await cards.filter({ hasText: goods }).first().click()
    await expect(pageOf(page, 'pages/shangpin/shangpin_details').getByText(goods).first()).toBeVisible()
    await goBack(page)
    // Taps near the top left corner, so the result does not depend on what lies in the middle of
    // the button.
    await topic
      .getByRole('button', { name: list })
      .first()
      .click({ position: { x: 30, y: 30 } })
    // A price shows that the list has loaded goods, not just its title.
    await expect(pageOf(page, target)).toContainText('¥')
    await goBack(page)
    await expect(topic).toBeVisible()
  })

test('coupons of a campaign require a login, and every tap is counted', async ({ page, backend }) => {
  const counted: string[] = []
  page.on('request', (request) => {
    const text = `${request.url()} ${request.postData() ?? ''}`
    // Searches the address and the body of the request. The name is decoded first, and a counting
    // request without a name of this form would throw here.
    if (text.includes('gather.index')) counted.push(/1212_\w+/.exec(decodeURIComponent(text))![0])
  })
  await page.goto('/#/topic/page/1212?id=1')
  const coupons = pageOf(page, 'topic/page/1212').getByRole('button', { name: '我的优惠券' })
  await coupons.click()
  await expect(pageOf(page, 'pages/login/login')).toBeVisible()
  await backend.signIn(page)
  await open(page, 'topic/page/1212?id=1')
  await coupons.dblclick()
  await expect(pageOf(page, 'pages/my/coupon')).toBeVisible()
  // One tap as a guest and two in the double tap make three. Polling allows for requests that are
  // sent after the page has opened.
  await expect.poll(() => counted).toEqual(Array(3).fill('1212_coupon_banner'))
})

test('an exhibition shows the works of the chosen artist, and a sale the goods of the chosen day', async ({
  page,
}) => {
  await page.goto('/#/topic/page/yishu?id=6')
  await page.getByRole('button', { name: /顾青/ }).click()
  await expect(page.getByRole('group', { name: '顾青' }).getByText('《雨后》')).toBeVisible()
  await open(page, 'topic/page/1212?id=1')
  const sale = page.locator('.topic-goods', { hasText: '限时购' })
  // Remembers the first card of the open tab; the check below waits until the second tab shows
  // another one.
  const today = await sale.locator('.topic-card').first().innerText()
  await sale.getByRole('tab').nth(1).click()
  await expect(sale.locator('.topic-card').first()).not.toHaveText(today)
})

test('the posters of sales open coupons, the guide, an item and a shop', async ({ page }) => {
  await page.goto('/#/b2b/shuangshiyi/shuangshiyi')
  const sale = pageOf(page, 'b2b/shuangshiyi/shuangshiyi')
  for (const [button, leads] of [
    ['攻略', 'b2b/shuangshiyi/gonglue'],
    ['1111元抢手机', 'pages/shangpin/shangpin_details'],
    ['触屏手套', 'pages/shangpin/shangpin_details'],
    ['去助力', 'pages-boost/boost/list'],
    ['进店看看', 'pages/home/pinpaijie'],
  ] as const) {
    await sale.getByRole('button', { name: button }).click()
    await expect(pageOf(page, leads)).toBeVisible()
    // Each poster is on the same page, so the next round needs it open again.
    await goBack(page)
  }
  await open(page, 'b2b/common_topic/11_11_huodong')
  await page.getByRole('button', { name: '去领券中心' }).click()
  await expect(pageOf(page, 'pages-boost/coupon/coupon_center')).toBeVisible()
  // The campaign page must be gone from the document, not merely covered by the coupon centre.
  await expect(page.locator('[data-route="b2b/common_topic/11_11_huodong"]')).toHaveCount(0)
})

test('guests and users with an expired login sign in to claim the coupons', async ({ page, backend }) => {
  await page.goto('/#/b2b/common_topic/coupon_page')
  await page.getByRole('button', { name: '登录领取' }).click()
  await expect(pageOf(page, 'pages/login/login')).toBeVisible()

  await backend.signIn(page)
  await open(page, 'b2b/common_topic/coupon_page')
  const claim = page.getByRole('button', { name: '立即领取' })
  await expect(claim).toBeVisible()
  // The reset ends all logins.
  await backend.post('/dev/reset')
  // The page was loaded with a valid login and still offers the claim, so only the request finds
  // out that the login has ended.
  await claim.click()
  await expect(pageOf(page, 'pages/login/login')).toBeVisible()
  // Going back without signing in must show the page for guests: the ended login has been dropped.
  await goBack(page)
  await expect(page.getByRole('button', { name: '登录领取' })).toBeVisible()
  await backend.signIn(page)
  await open(page, 'b2b/common_topic/coupon_page')
  await claim.click()
  await expect(pageOf(page, 'pages/my/coupon')).toBeVisible()
})

test.describe('posters', () => {
  // Creates one test per poster, so that one that fails to load does not hide the others.
  for (const path of [
    'common_topic/dingzhi_page',
    'common_topic/dingzhi_liucheng',
    'common_topic/coupon_huodong',
    'shuangshiyi/fanchang',
    'shuangshiyi/gouwugonglue',
    'gonglue/christmas',
  ])
    test(`loads the poster of ${path}`, async ({ page }) => {
      await page.goto(`/#/b2b/${path}`)
      // The natural width is 0 until the picture has loaded, so this tells a real picture from an
      // empty image element.
      const width = () =>
        page.locator('.campaign-poster img').evaluate((image: HTMLImageElement) => image.naturalWidth)
      // The backend draws the picture at its first request, which takes a while on a busy machine.
      await expect.poll(width, { timeout: 40_000 }).toBeGreaterThan(0)
    })
})
