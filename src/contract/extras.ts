import type { DataOf, MethodName, RequestOf } from '.'

/** Names of all fields of a type, at any depth. */
type FieldsIn<Value> = Value extends readonly (infer Row)[]
  ? FieldsIn<Row>
  : Value extends object
    ? { [Key in keyof Value & string]: Key | FieldsIn<Value[Key]> }[keyof Value & string]
    : never

interface Extras<Method extends MethodName> {
  requestFields?: readonly (keyof RequestOf<Method>)[]
  /** At any depth. */
  replyFields?: readonly FieldsIn<DataOf<Method>>[]
}

/** Fields that only the trial backend supports. The app must also work without them. */
export const extras: { [Method in MethodName]?: Extras<Method> } = {
  'appplus.checkversion': { replyFields: ['sha256'] },
  'cart.add': { requestFields: ['tap_id'] },
  'v2order.pre': { replyFields: ['placed_order_id', 'is_final'] },
  'v2order.create': { replyFields: ['placed_order_id'] },
  'v2foods.cartadd': { requestFields: ['tap_id'] },
  'v2foodsposition.cartadd': { requestFields: ['tap_id'] },
  'foodsposition.cartadd': { requestFields: ['tap_id'] },
  'live.complaint': { requestFields: ['target_type', 'target_id'] },
  'foodsorder.pre': { requestFields: ['init_ts'] },
  'foodsorder.create': { requestFields: ['init_ts'] },
  'foodsorder.add': { requestFields: ['init_ts'] },
  'hotelorder.pre': { requestFields: ['init_ts'] },
  'hotelorder.create': { requestFields: ['init_ts'] },
  'order.addaftersales': { requestFields: ['tap_id'] },
  'order.addaftersalesv2': { requestFields: ['tap_id'] },
  'order.getorderlist': { replyFields: ['aftersales_list'] },
  'order.details': { replyFields: ['is_refund_only', 'open_items'] },
  'order.verify': { requestFields: ['tap_id', 'wait_nums'] },
  'goods.getdetial': { replyFields: ['food'] },
  'merchant.getdetail': { replyFields: ['tp', 'is_food2'] },
  'user.info': { replyFields: ['commission_amt'] },
  'user.collectionlist': { replyFields: ['tp'] },
  'user.collection': { requestFields: ['wanted'] },
  'user.like': { requestFields: ['wanted'] },
  'video.like': { requestFields: ['wanted'] },
  'video.search': { replyFields: ['is_like'] },
  'video.likes_video': { replyFields: ['is_like'] },
  'group.notice': { requestFields: ['wanted'] },
  'shopwindow.status': { requestFields: ['wanted'] },
  'userlive.shelf': { requestFields: ['wanted'] },
  'userlive.explain': { requestFields: ['wanted'] },
  'v2point.exchange': { requestFields: ['tap_id'] },
  'user.pointexchange': { requestFields: ['tap_id'] },
  'v2point.sign_alert': { requestFields: ['wanted'] },
  'addonsturntable.do': { requestFields: ['init_ts'] },
  'gift.index': { replyFields: ['avatar'] },
  'gift.detail': { replyFields: ['goes_to'] },
}
