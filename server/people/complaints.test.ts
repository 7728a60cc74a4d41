import { beforeEach, expect, test } from 'vitest'
import { Shopper } from '../buying/fixture'
import { resetStore, store } from '../store'

beforeEach(resetStore)

test('saves a complaint with its subject, and refuses one without', async () => {
  const user = new Shopper()
  const content = '虚假宣传'
  await user.request('live.complaint', { live_id: '701', content })
  await user.request('live.complaint', { target_type: 'person', target_id: '2', content })
  expect(store.complaints).toMatchObject([
    { userId: 1, type: 'live', targetId: 701, content },
    { userId: 1, type: 'person', targetId: 2, content },
  ])
  await expect(user.request('live.complaint', { content })).rejects.toThrow('不存在')
  await expect(user.request('live.complaint', { live_id: '701', content: ' ' })).rejects.toThrow('违规内容')
  await expect(new Shopper(null).request('live.complaint', { live_id: '701', content })).rejects.toThrow(
    '登录',
  )
})
