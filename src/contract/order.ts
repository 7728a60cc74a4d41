import { del, get, post } from './method'

/** Orders (list, status counts, details, cancelling, deleting, confirming and extending receipt, parcel tracking, courier companies), after-sales (reasons, applying, list, detail, withdrawing, the return parcel), e-voucher verification (records, the clerk's log and view, verifying, revoking, pick-up state) and the state of a food order. */
export const order = {
  'order.getorderlist': get(),
  'order.details': get(),
  'order.cancel': get(),
  'order.logisticbyapi': get(),
  'order.aftersaleslist': get(),
  'order.aftersalesinfo': get(),
  'order.cancelaftersales': get(),
  'order.getorderstatusnum': get(),
  'order.verifyorderlist': get(),
  'order.clerkindex': get(),
  'order.queryverify': get(),
  'order.aftersalesreason': get(),
  'order.queryfood': get(),
  'order.confirm': post(),
  'order.addaftersales': post(),
  'order.sendreship': post(),
  'order.cancelverify': post(),
  'order.clerkview': post(),
  'order.verify': post(),
  'order.addaftersalesv2': post(),
  'order.logisticslist': post(),
  'order.extendreceive': post(),
  'order.del': del(),
}
