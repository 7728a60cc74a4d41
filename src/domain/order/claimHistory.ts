import type { ProcessStep } from '@/contract/order'

/** Each kind of step has only some of these. */
interface Details {
  reason?: string
  is_goods_back?: number
  status?: number
  nums?: number
  s_refund?: string
  address?: string
  change_address?: number | string
  reship_id?: string
  new_order_id?: string
  logi_code?: string
  logi_no?: string
  remark?: string
}

export type Courier = { logi_code: string; logi_name: string }

type Line = (details: Details, step: ProcessStep, couriers: readonly Courier[]) => string | false | undefined

/** Whether a value is one of these codes. The server sends codes as numbers or texts. */
const hasCode = (value: unknown, ...codes: number[]) => value !== '' && codes.includes(Number(value))

/** Whether the shop reviewed something: the claim or the returned goods. */
const isReview = ({ process }: ProcessStep) => hasCode(process, 4, 51)

function numsLabel({ process, tp }: ProcessStep) {
  if (hasCode(process, 2)) return '退回数量'
  if (!hasCode(process, 4)) return
  return hasCode(tp, 2) ? '退货退款数量' : hasCode(tp, 3) && '换货数量'
}

function addressLabel({ change_address: change }: Details) {
  if (change === '' || hasCode(change, 0)) return '回寄地址信息'
  return hasCode(change, 1) ? '修改后内容' : '地址信息'
}

/** If a code occurs twice, the later name counts. */
const courierName = (couriers: readonly Courier[], code: string) =>
  couriers.findLast(({ logi_code }) => String(logi_code) === String(code))?.logi_name ?? code

const lineTexts: Record<keyof Omit<Details, 'change_address'>, Line> = {
  reason: ({ reason }) => `申请原因：${reason}`,
  is_goods_back: ({ is_goods_back }) => `退件是否收到：${hasCode(is_goods_back, 1) ? '已' : '未'}收到退货`,
  status: ({ status }, step) => isReview(step) && `审核结果：${hasCode(status, 2) ? '通过' : '驳回'}`,
  nums: ({ nums }, step) => numsLabel(step) && `${numsLabel(step)}：${nums}`,
  s_refund: ({ s_refund }) => `退款金额：¥${s_refund}`,
  address: (details) => `${addressLabel(details)}：${details.address}`,
  reship_id: ({ reship_id }) => `关联退货单号：${reship_id}`,
  new_order_id: ({ new_order_id }) => `换货订单：${new_order_id}`,
  logi_code: ({ logi_code }, _step, couriers) => `快递公司：${courierName(couriers, logi_code!)}`,
  logi_no: ({ logi_no }) => `快递单号：${logi_no}`,
  remark: ({ remark }, { role }) =>
    hasCode(role, 0, 1) && `${hasCode(role, 0) ? '补充说明' : '商家回复'}：${remark}`,
}

/** A step with unreadable details must not hide the other steps. */
function detailsOf({ content }: ProcessStep): Details {
  try {
    return Object(JSON.parse(content))
  } catch {
    return {}
  }
}

const isSet = (value: unknown) => !!value && value !== '0'

export function stepLines(step: ProcessStep, couriers: readonly Courier[]): string[] {
  const details = detailsOf(step)
  return (Object.keys(lineTexts) as (keyof typeof lineTexts)[])
    .filter((key) => isSet(details[key]))
    .flatMap((key) => lineTexts[key](details, step, couriers) || [])
}
