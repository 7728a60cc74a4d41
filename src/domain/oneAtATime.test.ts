import { expect, it } from 'vitest'
import { oneAtATime } from './oneAtATime'

it('drops a second step while the first is at work, and is free again when that fails', async () => {
  const work = oneAtATime()
  let fail = (_error: Error) => {}
  const first = work.run(() => new Promise<string>((_, no) => (fail = no)))
  expect(await work.run(async () => 'second')).toBeUndefined()
  fail(new Error('lost'))
  await expect(first).rejects.toThrow('lost')
  expect(await work.run(async () => 'third')).toBe('third')
})
