/*
 * Checks the after-sales claim form from the page query to the request. `filled` runs a query and
 * a line through `claimForm` and `claimEntry`; the tests then look at the piece limit, the refund
 * totals, the first missing input and the request items built from that entry.
 */
import { expect, test } from 'vitest'
import { photoSet } from '../photos'
import type { ClaimedLine } from './afterSales'
import {
  asksForState,
  claimEntry,
  claimForm,
  claimRequest,
  findMissingInput,
  totalsOf,
  type ClaimQuery,
} from './claimForm'

const line = {
  id: 7,
  product_id: 100301,
  order_id: '2026',
  merchant_id: 101,
  order_status: 4,
  nums: 3,
  can_aftersales_count: 3,
  aftersales_item_price: '33.333333',
  item_red_packet_pmt: '1.003333',
  red_packet_pmt: '3.01',
  total_verify: 5,
  wait_verify: 2,
  aftersales_total_verify: 1,
  aftersales_wait_verify: 0,
} as ClaimedLine

/**
 * Each call makes a new form and entry, so a test may change the entry without affecting others.
 */
function filled(query: ClaimQuery, more: Partial<ClaimedLine> = {}) {
  const form = claimForm(query)
  return {
    form,
    entry: claimEntry(
      form,
      { ...line, ...more },
      photoSet(async (path) => path),
    ),
  }
}

// Rounding comes after multiplying: two pieces are 66.666666 yuan and give 6667 cents, not twice
// 3333. A claim for all three takes the red packet amount of the line, 3.01, directly.
test.each([
  [1, 3333, 100],
  [2, 6667, 201],
  [3, 10000, 301],
])('refunds %i of three pieces with their share of the payment', (s_num, price, redPacket) => {
  const { entry } = filled({ type: '2' })
  expect(totalsOf([{ ...entry, s_num }])).toEqual({
    all_price: price,
    all_red_pack: redPacket,
    all_num: s_num,
  })
})

test('refunds nothing to the red packet if it was not used', () => {
  const { entry } = filled({ type: '1' }, { item_red_packet_pmt: undefined, red_packet_pmt: undefined })
  // One piece reads the amount per piece, while three equal `nums` and read the amount of the
  // line, so both missing fields are covered.
  expect([1, 3].map((s_num) => totalsOf([{ ...entry, s_num }]).all_red_pack)).toEqual([0, 0])
})

test('reports missing inputs one after another', () => {
  const { form, entry } = filled({ type: '2' }, { order_status: 3 })
  const told: (string | undefined)[] = [findMissingInput(form, entry)]
  // The steps follow the order of the checks in `findMissingInput`, so each one uncovers the next
  // message. The photo has to count right after `add`, since nothing is awaited.
  const fill = [
    () => (entry.product_status = 2),
    () => (entry.s_reason = '商品有瑕疵'),
    () => (entry.s_text = '有划痕'),
    () => entry.s_images.add(['photo']),
  ]
  for (const step of fill) {
    step()
    told.push(findMissingInput(form, entry))
  }
  expect(told).toEqual([
    '请选择货品状态',
    '请选择申请理由',
    '请填写问题描述',
    '请至少选择一张图片',
    undefined,
  ])
})

/**
 * Three pieces collected and one already claimed leave two to claim.
 */
const use = { id: 9, status: 1, ctime: '', nums: 3, remark: '', aftersales_nums: 1 }
const ofCodes = { type: '1', ship_method: '3' }

// `most` and `asks` are compared with the entry, the other fields with the request. A state that
// is asked for but not chosen still goes out as 2, the fallback in `claimRequest`;
// `findMissingInput` is what reports it. With no pieces left, `s_num` starts at 0 instead of 1.
test.each([
  ['Claims goods', { type: '1' }, {}, { most: 3, product_status: 2, asks: false }],
  [
    'Asks for the state of goods that are on their way',
    { type: '1' },
    { order_status: 3 },
    { most: 3, product_status: 2, asks: true },
  ],
  [
    'Preselects the state of a meal that was received',
    { type: '1', order_type: '15' },
    { order_status: 6 },
    { most: 3, product_status: 2, asks: true },
  ],
  [
    'Preselects the state of a meal that was not received',
    { type: '1', order_type: '15' },
    {},
    { most: 3, product_status: 1, asks: true },
  ],
  [
    'Claims unused codes',
    { ...ofCodes, product_status: '1' },
    {},
    { most: 2, product_status: 1, asks: false },
  ],
  ['Claims used codes', { ...ofCodes, product_status: '2' }, {}, { most: 2, product_status: 2, asks: false }],
  [
    'Limits a claim to one collection',
    { ...ofCodes, product_status: '2' },
    { $select_verify_log: use },
    { most: 2, product_status: 2, asks: false, verify_log_id: 9 },
  ],
  [
    'Limits a claim to the pieces of its line in one collection',
    { ...ofCodes, product_status: '2' },
    { $select_verify_log: { ...use, open_items: [{ id: 7, nums: 1 }] } },
    { most: 1, product_status: 2, asks: false },
  ],
  [
    'Claims nothing if no pieces are left',
    { type: '1' },
    { can_aftersales_count: 0 },
    { most: 0, product_status: 2, asks: false, nums: 0 },
  ],
])('%s', (_what, query, more, { most, asks, ...item }) => {
  const { form, entry } = filled(query, more)
  expect([entry.maxPieces, asksForState(form, entry)]).toEqual([most, asks])
  expect(claimRequest(form, [entry]).items[0]).toMatchObject(item)
})

test('refunds a coupon pack without a description and pictures', () => {
  const { form, entry } = filled({ type: '1', order_type: '16' })
  // The only reason is preselected, and the check returns before it reaches the text and the
  // pictures.
  expect(findMissingInput(form, entry)).toBeUndefined()
  expect(claimRequest(form, [entry]).items[0]).toMatchObject({
    reason: '多拍、错拍、不想要',
    remark: '',
    images: '',
  })
})
