import { expect, test, vi } from 'vitest'
import type { ContentRecord } from '@/contract/video'
import { filmFeed } from './feed'
import { clockLabel, postTimeLabel, reviewState, countLabel } from './label'

test.each([
  ['2025-12-31 23:00:00', '2026-01-01T00:30', '2025-12-31'],
  ['2026-03-04 22:00:00', '2026-03-05T00:10', '03-04'],
  ['2026-03-05 09:00:00', '2026-03-05T15:20', '6小时前'],
  ['2026-03-05 10:59:00', '2026-03-05T11:01', '1小时前'],
  ['2026-03-05 15:05:00', '2026-03-05T15:50', '刚刚'],
  ['2026-03-05 18:00:00', '2026-03-05T15:50', '刚刚'],
  ['2026-04-01 08:00:00', '2026-03-05T15:50', '04-01'],
])('shows the age of a film from %s at %s as %s', (made, now, label) => {
  expect(postTimeLabel(made, new Date(now))).toBe(label)
})

test('rounds the number of views down', () => {
  expect([9999, 10000, 12345, 99999].map(countLabel)).toEqual(['9999', '1w', '1.2w', '9.9w'])
})

test('shows more than 59 minutes without hours', () => {
  expect([0, 9.9, 4503].map(clockLabel)).toEqual(['00:00', '00:09', '75:03'])
})

test.each([
  [1, 1, 'waiting'],
  [2, 1, 'shown'],
  [2, 0, 'removed'],
  [-2, 1, 'removed'],
  [-1, 0, 'refused'],
])('a content with status %i and on_shelf %i is %s', (status, on_shelf, state) => {
  expect(reviewState({ status, on_shelf })).toBe(state)
})

const film = (id: number, content_type = 1) => ({ id, content_type }) as ContentRecord

test('continues a feed with the next pages, without image posts and repeated films', async () => {
  const pages = [[film(2), film(3, 2)], [film(1), film(2)], [film(2), film(3, 2), film(4)], []]
  const load = vi.fn(async (page: number) => pages[page - 1]!)
  const feed = filmFeed([film(2)], 1, load)
  await Promise.all([feed.loadMore(), feed.loadMore()])
  expect(feed.films.map(({ id }) => id)).toEqual([2, 1])
  await feed.loadMore()
  expect(feed.films.map(({ id }) => id)).toEqual([2, 1, 4])
  await feed.loadMore()
  await feed.loadMore()
  expect(load).toHaveBeenCalledTimes(4)
})

test('loads a failed page again', async () => {
  const load = vi
    .fn()
    .mockResolvedValueOnce(false)
    .mockResolvedValue([film(1)])
  const feed = filmFeed([], 1, load)
  await feed.loadMore()
  await feed.loadMore()
  expect(load.mock.calls).toEqual([[1], [1]])
  expect(feed.films).toHaveLength(1)
})
