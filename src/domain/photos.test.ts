import { expect, test, vi } from 'vitest'
import { photoSet } from './photos'

test('uploads a picture once as soon as it is chosen, and again only after a failure', async () => {
  const upload = vi.fn(async (path: string) => (path === 'a' ? 'A' : upload.mock.calls.length > 2 && 'B'))
  const photos = photoSet(upload)
  photos.add(['a', 'b'])
  expect(await photos.uploadRest()).toBe(false)
  expect(upload).toHaveBeenCalledTimes(2)
  expect(await photos.uploadRest()).toBe(true)
  expect(photos.all.map(({ n_path }) => n_path)).toEqual(['A', 'B'])
  expect(upload).toHaveBeenCalledTimes(3)
})
