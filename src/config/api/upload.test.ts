// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest'
import { sendFile } from '@/kit/http'
import { chooseImages } from '@/kit/media'
import { uiState } from '@/kit/ui'
import { uploadImage, type UploadReply } from './upload'

vi.mock('@/kit/http', { spy: true })
vi.mock('@/kit/media', () => ({ chooseImages: vi.fn(), readFile: async (path: string) => new Blob([path]) }))

const stored = { status: true, msg: '', data: { url: 'https://img/1', image_id: '1' } }
const other = { status: true, msg: '', data: { url: 'https://img/2', image_id: '2' } }

/** The server replies to each picture with the value under its path, when `release` is called for it. */
function choosePictures(replies: Record<string, object | string | null>) {
  vi.mocked(chooseImages).mockResolvedValue(Object.keys(replies))
  const waiting = new Map<string, () => void>()
  vi.mocked(sendFile).mockImplementation((_url, form) => {
    const path = String((form as FormData).get('upfile'))
    const reply = replies[path]
    const text = typeof reply === 'string' ? reply : JSON.stringify(reply)
    return new Promise((done) => waiting.set(path, () => done(reply === null ? null : { status: 200, text })))
  })
  return async (path: string) => {
    await vi.waitUntil(() => waiting.has(path))
    waiting.get(path)!()
    await vi.advanceTimersByTimeAsync(250)
  }
}

beforeEach(() => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  // jsdom has no object URLs.
  URL.revokeObjectURL = vi.fn()
})

it('returns one result per picture, and shows the loading indicator until the last upload has ended', async () => {
  const results: UploadReply[] = []
  const release = choosePictures({
    a: stored,
    b: null,
    c: { status: true, data: { url: '' }, msg: '图片过大' },
    d: 'no',
  })
  void uploadImage(4, (reply) => results.push(reply))
  await release('b')
  expect([results, uiState.toast?.text, uiState.loading]).toEqual([
    [false],
    '上传失败',
    { title: '上传中...' },
  ])
  await release('c')
  expect(uiState.toast?.text).toBe('图片过大')
  await release('d')
  expect(uiState.loading).not.toBeNull()
  await release('a')
  expect(results).toEqual([false, false, false, stored])
  expect(uiState.loading).toBeNull()
})

it('returns late pictures in their order although an error has been shown', async () => {
  const results: UploadReply[] = []
  const release = choosePictures({ a: stored, b: other })
  void uploadImage(2, (reply) => results.push(reply))
  await vi.advanceTimersByTimeAsync(20_000)
  expect([results, uiState.toast?.text]).toEqual([[false], '上传失败'])
  await release('b')
  await release('a')
  expect(results).toEqual([false, stored, other])
})

it('calls back once if no picture was chosen', async () => {
  vi.mocked(chooseImages).mockResolvedValue(null)
  const callback = vi.fn()
  await uploadImage(1, callback)
  expect(callback.mock.calls).toEqual([[false]])
  expect(uiState.loading).toBeNull()
})
