import { expect, it, vi } from 'vitest'
import { oneAtATime } from './oneAtATime'

it('ignores a second tap while the first action is running, and accepts taps again after an error', async () => {
  const work = oneAtATime()
  let fail = (_error: Error) => {}
  const first = work.run(() => new Promise<string>((_, no) => (fail = no)))
  expect(await work.run(async () => 'second')).toBeUndefined()
  fail(new Error('lost'))
  await expect(first).rejects.toThrow('lost')
  expect(await work.run(async () => 'third')).toBe('third')
})

it('runs taps on several rows one after another, and ignores a repeated tap on a row', async () => {
  const work = oneAtATime()
  const done: string[] = []
  let answer = () => {}
  const tap = (row: string) =>
    work.run(async () => {
      await new Promise<void>((come) => (answer = come))
      done.push(row)
    }, row)
  const taps = ['a', 'b', 'a', 'c', 'b'].map(tap)
  for (const row of ['a', 'b', 'c']) {
    answer()
    await vi.waitUntil(() => done.at(-1) === row)
  }
  await Promise.all(taps)
  expect(done).toEqual(['a', 'b', 'c'])
})
