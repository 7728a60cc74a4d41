import type { OrderReply, PartReply } from '@/contract/order'

/** Values for fields that a reply may leave out. */
const partDefaults = {
  remaining_time: 0,
  payment_name: '',
  ship_name: '',
  ship_mobile: '',
  ship_address: '',
  memo: '',
  is_virtual: 0,
  delivery: [],
  aftersales_count: 0,
  aftersales_list: [],
  aftersales_id: '',
  refer_order_id: '',
  cancel_reason: '',
  sys_physical_card: '',
  electronic_voucher: [],
  use_point: 0,
  source_type_id: 0,
} satisfies Partial<PartReply>

/** A part of an order, with values for missing fields. */
export type SubOrder = WithDefaults<PartReply, typeof partDefaults>

const orderDefaults = {
  presale: null,
  group_buy: null,
  invoice: null,
  verify_log: [],
  verify: null,
  store_info: null,
  pay_coupons: null,
} satisfies Partial<OrderReply>

export type OrderDetails = Omit<WithDefaults<OrderReply, typeof orderDefaults>, 'orders'> & {
  orders: SubOrder[]
}

type WithDefaults<Reply, Unsaid> = Reply & {
  [Field in keyof Unsaid & keyof Reply]-?: Exclude<Reply[Field], undefined>
}

function withDefaults<Reply extends object, Unsaid extends object>(
  reply: Reply,
  defaults: Unsaid,
): WithDefaults<Reply, Unsaid> {
  const told = Object.entries(reply).filter(([, value]) => value !== null && value !== undefined)
  return { ...defaults, ...Object.fromEntries(told) } as unknown as WithDefaults<Reply, Unsaid>
}

export function orderDetails(reply: OrderReply): OrderDetails {
  const details = withDefaults(reply, orderDefaults)
  const { presale, group_buy } = details
  return {
    ...details,
    orders: reply.orders.map((part) => withDefaults(part, partDefaults)),
    // The server may send an empty record instead of null.
    presale: presale?.order_id ? presale : null,
    group_buy: group_buy?.id ? group_buy : null,
  }
}
