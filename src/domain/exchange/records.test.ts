import { expect, test } from 'vitest'
import type { ExchangeRecord } from '@/contract/exchange'
import { showableRecords } from './records'

test('leaves out records without an award and unknown ones', () => {
  const told = [
    { award_type: 1, award_info: null, code: 'gone' },
    { award_type: 1, award_info: { id: 12, cid: 3 }, code: 'coupon' },
    { award_type: 4, award_info: { id: 8 }, code: 'goods' },
    { award_type: 2, code: 'lost' },
    { award_type: 9, award_info: { id: 1 }, code: 'unknown' },
    { award_type: 3, exchange_info: { amt: '8.88' }, code: 'packet' },
  ] as ExchangeRecord[]
  expect(showableRecords(told).map(({ code }) => code)).toEqual(['coupon', 'goods', 'packet'])
})
