import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(resetStore)

test('shows users that they follow each other, and counts their followers', async () => {
  store.users.push({ ...store.users[0]!, id: 2 })
  const [first, second] = [new Shopper(1), new Shopper(2)]
  const follow = async (who: Shopper, target_id: number) =>
    (await who.request('user.collection', { target_id, type: 4 })).data?.is_fans
  expect(await follow(first, 2)).toBe(0)
  expect(await follow(second, 1)).toBe(1)
  await second.request('user.collection', { target_id: 101, type: 2 })
  expect((await second.request('user.info', {})).data).toMatchObject({ fans: 1, concerned: 2 })
  await follow(first, 2)
  expect((await second.request('user.info', {})).data).toMatchObject({ fans: 0, concerned: 2 })
  await expect(follow(first, 1)).rejects.toThrow('自己')
})

test.each([
  ['user.collection', 6, () => store.contents.get(1)!.collections],
  ['user.like', 1, () => store.articles.get(1)!.likes],
] as const)('a repeated %s does not undo the first', async (method, type, count) => {
  const user = new Shopper()
  const before = count()
  for (let attempt = 0; attempt < 2; attempt++)
    await user.request(method, { target_id: 1, type, wanted: true })
  expect(count()).toBe(before + 1)
})

test('the like of a film is not shown for the article with the same number', async () => {
  const user = new Shopper()
  await user.request('video.like', { target_id: 1, type: 1 })
  const { data } = await user.request('articles.getArticleDetail', { article_id: 1 })
  expect(data.is_like).toBe(false)
})

test('each type of favourite has its own list', async () => {
  const user = new Shopper()
  for (const [type, target_id, row] of [
    [1, 1001, { goods: { price: 368 } }],
    [2, 101, { target_name: '听山窑' }],
    [5, 1, { target_name: '在作坊里', topic: { num: 9 } }],
    [6, 1, { video: { content_type: 1, user: { name: '听山窑' } } }],
  ] as const) {
    await user.request('user.collection', { target_id, type })
    const { list } = (await user.request('user.collectionlist', { type: String(type), page: 1 })).data
    expect(list).toMatchObject([{ target_id, ...row }])
  }
  await expect(user.request('user.collectionlist', { type: '3', page: 1 })).rejects.toThrow('请求错误')
})
