import { expect, it } from 'vitest'
import { limitConcurrency } from './limitConcurrency'

it('a client with many tasks does not delay the tasks of others', async () => {
  const inTurn = limitConcurrency(1)
  const done: string[] = []
  const ask = (who: string, what: string) => inTurn(who, async () => done.push(what))
  const all = ['a1', 'a2', 'a3', 'a4'].map((what) => ask('a', what))
  await Promise.all([...all, ask('b', 'b1'), ask('b', 'b2')])
  expect(done).toEqual(['a1', 'a2', 'b1', 'a3', 'b2', 'a4'])
})
