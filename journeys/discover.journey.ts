/*
 * Runs the social side of the app with two browsers: the signed-in author uses one page, a friend
 * the other. What one of them does must appear for the other, and on the pages the same person
 * visited before. Further journeys cover a shared link, the preview of a page whose data is still
 * on its way, and a long list that changes while it is being read. The server is told to hold a
 * reply or to reset itself where timing or a lost login matters.
 */
import { expect, goBack, pageOf, shareWithFriend, skipTapGuards, test } from './phone'

const STORY = '新茶壶的第一个早上'
const discover = 'pages/tab/live_list'
const messages = 'pages-live/record-video/msg'

test('a friend finds and likes an image post and follows its author, who is notified and follows back', async ({
  page,
  friend,
  backend,
}) => {
  await friend.goto('/#/pages/tab/live_list')
  const found = pageOf(friend, discover)
  // A notice covers the page at the first visit and has to be closed before anything else can be
  // tapped.
  await friend.getByRole('button', { name: '知道了' }).click()
  await found.getByText(STORY).click()
  const post = pageOf(friend, 'pages-live/found/cover_detail')
  await post.getByRole('button', { name: '点赞' }).click()
  await expect(post.getByRole('button', { name: '点赞' })).toHaveText('129')
  await post.getByRole('button', { name: '关注' }).click()
  // A name without exact also matches longer names, so this rules out 已关注 as well as 关注.
  await expect(post.getByRole('button', { name: '关注' })).toHaveCount(0)
  await skipTapGuards(friend)
  await friend.goBack()
  await found.getByRole('tab', { name: '关注' }).click()
  await expect(found.locator('.follow-card').first()).toContainText(STORY)
  // The like given on the post's page must also be counted in the list, which was already open
  // before.
  await expect(found.getByRole('button', { name: '点赞' }).first()).toHaveText('129')

  await backend.signIn(page)
  await page.goto('/#/pages-live/record-video/msg')
  // Means the first row of whatever tab is open: the like at first, and the new follower after the
  // change of tab.
  const told = pageOf(page, messages).locator('.person-row').first()
  await expect(told).toContainText('陆听禾')
  await expect(told).toContainText('对方赞了你的作品')
  await pageOf(page, messages).getByRole('tab', { name: '关注我的' }).click()
  await expect(told).toContainText('对方关注了你')
  await told.getByRole('button', { name: '回关' }).click()
  await expect(told.getByRole('button', { name: '互相关注' })).toBeVisible()
  // Type 1 lists the followers of the user, type 2 the people the user follows.
  await page.goto('/#/pages-live/record-video/focus?user_id=1&type=1&title=我')
  const fan = pageOf(page, 'pages-live/record-video/focus').locator('.person-row').first()
  await expect(fan).toContainText('陆听禾')
  await expect(fan.getByRole('button', { name: '互相关注' })).toBeVisible()

  // The server ends the friend's login. Guests can stay on the page, but not on the tab of followed authors.
  await backend.post('/dev/reset')
  // Liking needs a login, so the tap is what makes the app notice that the old one has ended.
  await found.getByRole('button', { name: '点赞' }).first().click()
  await expect(pageOf(friend, 'pages/login/login')).toBeVisible()
  await goBack(friend)
  await expect(found.getByRole('tab', { name: '推荐' })).toHaveAttribute('aria-selected', 'true')
  // A redirect that comes late would still throw the guest out. The pause gives it time to show up
  // before the last check.
  await friend.waitForTimeout(1000)
  await expect(found).toBeVisible()
})

test('a friend who opens a shared image post can go on to the rest of the app', async ({
  page,
  friend,
  backend,
}) => {
  await backend.signIn(page)
  await page.goto('/#/pages/tab/live_list')
  await page.getByRole('button', { name: '知道了' }).click()
  await pageOf(page, discover).getByText(STORY).click()
  await pageOf(page, 'pages-live/found/cover_detail').getByRole('button', { name: '分享' }).click()
  await friend.goto(await shareWithFriend(page))
  await friend.getByRole('link', { name: '打开澜禾汇' }).click()
  const post = pageOf(friend, 'pages-live/found/cover_detail')
  await expect(post.getByText(STORY)).toBeVisible()
  await post.getByRole('button', { name: '沈知微' }).click()
  const author = pageOf(friend, 'pages-live/record-video/personalHome')
  // Needs exact, because 已关注 contains the same two characters and the button takes that name after
  // the tap.
  await author.getByRole('button', { name: '关注', exact: true }).click()
  await expect(author.getByRole('button', { name: '已关注' })).toBeVisible()
  await goBack(friend)
  await expect(post.getByRole('button', { name: '分享' })).toBeVisible()
  // The follow on the author's page must have reached the post, which stayed open underneath.
  await expect(post.getByRole('button', { name: '关注' })).toHaveCount(0)
  // The post was the first page the friend opened in the app, so there is no earlier one to return
  // to. The button has to lead to the discover page instead.
  await post.getByRole('button', { name: '返回' }).click()
  await expect(pageOf(friend, discover).getByRole('button', { name: '我的', exact: true })).toBeVisible()
})

// The texts in shows are already on the tapped card. The text in last comes only with the reply to
// the method, so it tells the preview from the loaded page.
for (const { what, card, method, next, shows, last } of [
  {
    what: 'an image post',
    card: STORY,
    method: 'video.detail',
    next: 'pages-live/found/cover_detail',
    shows: [STORY, '沈知微'],
    last: '开壶用了昨天的茶渣',
  },
  {
    what: 'a live room',
    card: '直播中',
    method: 'live.alive',
    next: 'pages-live/zhibo/live_player',
    shows: ['听山窑', '1.28w'],
    last: '关注',
  },
])
  test(`the page of ${what} shows the tapped card until its data has loaded`, async ({ friend, backend }) => {
    // On slow phones, the code of the page needs more than a second.
    await friend.route(`**/${next.split('/').at(-1)}-*.js`, async (script) => {
      await friend.waitForTimeout(1200)
      await script.continue()
    })
    await friend.goto('/#/pages/tab/live_list')
    await friend.getByRole('button', { name: '知道了' }).click()
    // Holds back the reply of this one method until release is called. It must be in place before
    // the tap.
    const release = await backend.hold(method)
    await pageOf(friend, discover).getByText(card).first().click()
    const opened = pageOf(friend, next)
    for (const text of shows) await expect(opened.getByText(text, { exact: true }).first()).toBeVisible()
    await expect(opened.locator('.first-ground').first()).toHaveCSS('background-image', /^url/)
    await expect(opened.getByText(last)).toHaveCount(0)
    await release()
    await expect(opened.getByText(last).first()).toBeVisible()
  })

test('a list of followed people is complete although some are unfollowed while it loads', async ({
  page,
  backend,
}) => {
  await backend.signIn(page)
  // Creates 45 users and lets the signed-in user follow each of them. The numbers run from 10 to
  // 54, because two digits complete a mobile number of eleven.
  for (let n = 10; n < 55; n++) {
    const token = `login_${n}`
    await backend.post('/dev/session', { token, mobile: `139000000${n}` })
    const { data } = (await backend.post(`/api?method=user.info&token=${token}`)) as { data: { id: number } }
    await backend.post('/api?method=user.collection&token=journey_login', { target_id: data.id, type: 4 })
  }
  // The limit of 100 is well above the 45 added here, so one reply can serve as the full list to
  // compare with.
  const { data: followed } = (await backend.post('/api?method=user.concerned', { uid: 1, limit: 100 })) as {
    data: object[]
  }
  await page.goto('/#/pages-live/record-video/focus?user_id=1&type=2&title=我')
  const list = pageOf(page, 'pages-live/record-video/focus')
  const people = list.locator('.person-row')
  // Unfollowed people keep their row, and only the button changes. If the app asked for the next
  // part by position, the five who left would shift the rest, and five others would be skipped.
  for (const n of [0, 1, 2, 3, 4]) {
    await people.nth(n).getByRole('button', { name: '已关注' }).click()
    await expect(people.nth(n).getByRole('button', { name: '关注', exact: true })).toBeVisible()
  }
  // Each turn of the wheel can load another part. The closing line appears when there are no more.
  while (!(await list.getByText('已经到底啦').isVisible())) await page.mouse.wheel(0, 1000)
  // The five unfollowed people are included in this number, as it was read before they were
  // dropped.
  await expect(people).toHaveCount(followed.length)
})
