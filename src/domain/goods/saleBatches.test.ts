import { expect, test } from 'vitest'
import { dateStrToTimestamp } from '../time'
import { batchState, firstBatch, readBatches } from './saleBatches'

const at = (time: string, day = '04') => dateStrToTimestamp(`2026-01-${day} ${time}`)
const goods = { goods_id: 1 } as never
const batch = (pici: number, start: string, end: string, skus = [goods]) => ({ pici, start, end, skus })

const sale = (last: string, ...pici_list: ReturnType<typeof batch>[]) =>
  readBatches({ start_ts: '2026-01-04 00:00:00', end_ts: `2026-01-${last} 23:59:59`, pici_list })

const day = sale('04', batch(1, '10:00', '12:00'), batch(2, '14:00', '16:00', []), batch(3, '20:00', '24:00'))

test.each([
  ['09:59:59', 'soon', 1000, 1],
  ['10:00:00', 'open', 7199_000, 1],
  ['11:59:59', 'open', 0, 1],
  ['12:00:00', 'over', 0, 3],
  ['23:59:59', 'over', 0, 3],
])(
  'the first batch is at %s %s, with %i ms left, and the page shows batch %i',
  (time, phase, left, first) => {
    expect(batchState(day[0]!, at(time))).toEqual({ phase, left })
    expect(firstBatch(day, at(time))?.pici).toBe(first)
  },
)

test('shows the last batch after all have ended, and keeps a sale of several days open at night', () => {
  expect(firstBatch(day, at('10:00:00', '05'))?.pici).toBe(3)
  const [long] = sale('06', batch(1, '10:00', '12:00'))
  expect(batchState(long!, at('03:00:00', '05')).phase).toBe('open')
  expect(batchState(long!, at('12:00:00', '06')).phase).toBe('over')
})
