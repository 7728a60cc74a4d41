import { expect, it } from 'vitest'
import { discoveredContent, followedContent } from './record'

const shown = { id: 7, title: '开窑', cover_img_id: '/cover', likes: 3, views: 9, status: 2 }

it('prefers the fields of a feed entry to those of its content', () => {
  const entry = {
    ...shown,
    content_type: 1,
    on_shelf: 1,
    merchant: { logo: '/logo', name: '小禾' },
  } as const
  const record = { id: 99, content: '第十二窑', merchant_id: 31, goods: [], video: '/film' }
  expect(discoveredContent({ ...entry, content: record })).toMatchObject({
    id: 7,
    content: '第十二窑',
    video: '/film',
    merchant: { id: 31, name: '小禾' },
  })
  expect(discoveredContent({ ...entry, content: '第十二窑' }).content).toBe('第十二窑')
})

it('reads a followed content with the id, author and pictures of its entry', () => {
  const { id, title, likes } = shown
  const work = followedContent({
    type: 2,
    target_id: id,
    user_type: 1,
    merchant: { id: 101, logo: '/logo', name: '听山窑' },
    banner_imgs: ['/first', '/second'],
    collections: 4,
    is_content_collection: true,
    content: { id, title, likes, content_type: 2, content: '', is_like: false },
  })
  expect(work).toMatchObject({ id: 7, cover_img_id: '/first', collections: 4, merchant_id: 101 })
  expect(work.merchant).toEqual({ id: 101, logo: '/logo', name: '听山窑', is_live: 0, is_collections: true })
})
