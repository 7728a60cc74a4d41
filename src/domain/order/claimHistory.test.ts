/*
 * Checks which text lines a step of a claim shows for its JSON details, with labels that depend on
 * process, type and role.
 */
import { expect, test } from 'vitest'
import type { ProcessStep } from '@/contract/order'
import { stepLines } from './claimHistory'

const couriers = [
  { logi_code: 'sf', logi_name: '顺丰' },
  { logi_code: 'sf', logi_name: '顺丰速运' },
]

// Zero counts as not set, so `is_goods_back: 0` adds no line, while 2 is shown as not received.
// Lines follow the order of `lineTexts`. A number without a label, as for process 4 with `tp` 1,
// is left out.
test.each([
  [{ process: 4, tp: 2 }, { status: 2, nums: 1 }, ['审核结果：通过', '退货退款数量：1']],
  [{ process: 4, tp: 3 }, { status: 3, nums: 2 }, ['审核结果：驳回', '换货数量：2']],
  [{ process: 4, tp: 1 }, { nums: 2 }, []],
  [{ process: 2, tp: 2 }, { status: 2, nums: 2 }, ['退回数量：2']],
  [{ process: 51 }, { is_goods_back: 2, status: 3 }, ['退件是否收到：未收到退货', '审核结果：驳回']],
  [{ process: 1 }, { is_goods_back: 0, reason: '破损' }, ['申请原因：破损']],
  [{}, { address: 'A', change_address: 0 }, ['回寄地址信息：A']],
  [{}, { address: 'A', change_address: 1 }, ['修改后内容：A']],
  [{}, { address: 'A' }, ['地址信息：A']],
  [{}, { logi_code: 'sf', logi_no: '1' }, ['快递公司：顺丰速运', '快递单号：1']],
  [{}, { logi_code: 'other' }, ['快递公司：other']],
  [{ role: 0 }, { remark: '急' }, ['补充说明：急']],
  [{ role: 1 }, { remark: '好' }, ['商家回复：好']],
  [{ role: 2 }, { remark: '内部' }, []],
])('describes the step %o with %o', (step, details, expected) => {
  expect(stepLines({ ...step, content: JSON.stringify(details) } as ProcessStep, couriers)).toEqual(expected)
})

test('shows no lines for unreadable details', () => {
  expect(stepLines({ content: '{' } as ProcessStep, couriers)).toEqual([])
})
