import { expect, test, vi } from 'vitest'
import { photoSet } from './photos'

test('a picture is sent as soon as it is chosen, once, and again only when it did not arrive', async () => {
  const upload = vi.fn(async (path: string) => (path === 'a' ? 'A' : upload.mock.calls.length > 2 && 'B'))
  const photos = photoSet(upload)
  photos.add(['a', 'b'])
  expect(await photos.sendRest()).toBe(false)
  expect(upload).toHaveBeenCalledTimes(2)
  expect(await photos.sendRest()).toBe(true)
  expect(photos.all.map(({ n_path }) => n_path)).toEqual(['A', 'B'])
  expect(upload).toHaveBeenCalledTimes(3)
})
