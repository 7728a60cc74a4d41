import type { DataOf, MethodName, RequestOf } from '.'

/** Names of all fields of a type, at any depth. */
type FieldsIn<Value> = Value extends readonly (infer Row)[]
  ? FieldsIn<Row>
  : Value extends object
    ? { [Key in keyof Value & string]: Key | FieldsIn<Value[Key]> }[keyof Value & string]
    : never

interface Extras<Method extends MethodName> {
  sent?: readonly (keyof RequestOf<Method>)[]
  /** At any depth. */
  told?: readonly FieldsIn<DataOf<Method>>[]
}

/**
 * Fields that only the trial backend supports. The app also works without them, but then a repeated request may count
 * twice.
 */
export const extras: { [Method in MethodName]?: Extras<Method> } = {
  'appplus.checkversion': { told: ['sha256'] },
  'cart.add': { sent: ['tap_id'] },
  'v2order.pre': { told: ['placed_order_id', 'is_final'] },
  'v2order.create': { told: ['placed_order_id'] },
  'v2foods.cartadd': { sent: ['tap_id'] },
  'v2foodsposition.cartadd': { sent: ['tap_id'] },
  'foodsposition.cartadd': { sent: ['tap_id'] },
  'live.complaint': { sent: ['target_type', 'target_id'] },
  'foodsorder.pre': { sent: ['init_ts'] },
  'foodsorder.create': { sent: ['init_ts'] },
  'foodsorder.add': { sent: ['init_ts'] },
  'hotelorder.pre': { sent: ['init_ts'] },
  'hotelorder.create': { sent: ['init_ts'] },
  'order.details': { told: ['is_refund_only'] },
  'order.verify': { sent: ['tap_id', 'wait_nums'] },
  'goods.getdetial': { told: ['food'] },
  'merchant.getdetail': { told: ['tp', 'is_food2'] },
  'user.collectionlist': { told: ['tp'] },
  'user.collection': { sent: ['wanted'] },
  'video.like': { sent: ['wanted'] },
  'v2point.exchange': { sent: ['exchange_count'] },
  'addonsturntable.do': { sent: ['init_ts'] },
  'gift.index': { told: ['avatar'] },
  'gift.detail': { told: ['goes_to'] },
}
