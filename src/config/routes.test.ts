import { expect, test } from 'vitest'
import { files } from '@/pageFiles'
import { routes } from './routes'

test('every route has a page, and every page a route', () => {
  const pages = Object.keys(files).map((file) => file.slice('./'.length, -'.vue'.length))
  expect([...pages, 'pages/tab/tab'].sort()).toEqual([...routes].sort())
})
