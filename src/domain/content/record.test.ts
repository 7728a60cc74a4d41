import { expect, test } from 'vitest'
import { collectedContent, contentRecord, detailOf, foundContent, likedContent, topicContent } from './record'

const shown = { title: '开窑', cover_img_id: 'a.webp', likes: 3 }
const work = { ...shown, id: 7, content_type: 1 as const }
const maker = { id: 31, name: '林见山', logo: 'l.webp', is_live: 0, is_collections: false }
const told = {
  ...work,
  content: '',
  topic: [],
  goods: [],
  merchant_id: 31,
  user_type: 2 as const,
  status: 2,
  on_shelf: 1 as const,
  views: 9,
  collections: 1,
  is_like: false,
  is_content_collection: false,
}

test.each([
  [
    'Reads a liked content',
    likedContent({ ...work, merchant_id: 31, avatar: 'l.webp', name: '林见山', content: '' }),
    { id: 7, merchant: { id: 31, name: '林见山', logo: 'l.webp' }, topic: [], status: 2, on_shelf: 1 },
  ],
  [
    'Reads a collected content',
    collectedContent({
      target_id: 7,
      target_name: '开窑',
      video: { content_type: 1, cover_img_id: 'a.webp', likes: 3, status: -2, user: maker },
    }),
    { id: 7, title: '开窑', merchant: { name: '林见山' }, status: 2 },
  ],
  [
    'Leaves out a collected content that was deleted',
    collectedContent({ target_id: 7, target_name: '开窑', video: null }),
    [],
  ],
  [
    'Reads a content of a topic',
    topicContent({ ...told, id: 100, target_id: 7 }),
    { id: 7, banner_imgs: [] },
  ],
  [
    'Reads a search result without a cover',
    foundContent({ ...work, cover_img_id: '', image_id: 'b.webp', avatar: 'l.webp', name: '林见山' }),
    { cover_img_id: 'b.webp', merchant: { logo: 'l.webp' } },
  ],
  [
    'Reads the recording of a live stream',
    detailOf({ ...told, video: '', url: 'live.mp4', merchant: { ...maker, is_live: 8 } }),
    { video: 'live.mp4', is_live: 8, is_collection: false },
  ],
  ['Returns null for the details of a deleted content', detailOf({} as never), null],
])('%s', (_, record, expected) => {
  if (expected) expect(record).toMatchObject(expected)
  else expect(record).toBe(expected)
})

test('treats an author as followed if the reply does not say so', () => {
  expect(contentRecord({ ...work, merchant: { name: '林见山' } }).is_collection).toBe(true)
  expect(contentRecord({ ...told, merchant: maker }).is_collection).toBe(false)
})
