import type { UserInfo } from '@/contract/user'
import type { QueryValue } from '@/kit/route'

export interface Target {
  url: string
  query?: Record<string, QueryValue>
}

/** The points centre, which guests may open, too. */
export const POINTS = '/pages-live/integral/integral'

export const SETTINGS: Target = { url: '/topic/setting/setting' }
export const MESSAGES: Target = { url: '/b2b/customer_service/customer_service' }
export const PROFILE: Target = { url: '/topic/setting/gerenziliao' }

export const ordersPage = (type: number): Target => ({ url: '/pages/order/my_order', query: { type } })

/** Shortcuts to orders and claims. `status` is the key under which the server counts them. */
export const orderEntries = [
  { status: '1', name: '待付款', icon: 'wallet', target: ordersPage(1) },
  { status: '2', name: '待发货', icon: 'package', target: ordersPage(2) },
  { status: '3', name: '待收货', icon: 'truck-delivery', target: ordersPage(3) },
  { status: '4', name: '待评价', icon: 'message-circle', target: ordersPage(4) },
  { status: 'isAfterSale', name: '售后/退货', icon: 'receipt-refund', target: { url: '/pages/my/sale' } },
]

export interface Service {
  name: string
  icon: string
  url?: string
  /** Action of an entry that does not open `url` in the app. */
  type?: 'phone' | 'live' | 'appshare' | 'MP'
  report?: { event: string; name: string }
}

export const clerkService: Service = {
  name: '扫码验券',
  icon: 'line-scan',
  url: '/pages/e_voucher/b_scan_verification',
  report: { event: 'index_click_check', name: '核销入口' },
}

export const services: Service[] = [
  {
    name: '线下核销码',
    icon: 'qrcode',
    url: '/pages/e_voucher/my_ver_record',
    report: { event: 'index_click_myev', name: '核销码入口' },
  },
  { name: '兑换码', icon: 'transform', url: '/b2b/my_exchange/my_exchange' },
  { name: '我的助力', icon: 'heart-handshake', url: '/pages-boost/boost/boost_order' },
  { name: '收藏', icon: 'heart', url: '/pages/my/favorite' },
  { name: '足迹', icon: 'history', url: '/pages/my/footprint' },
  { name: '地址', icon: 'map-pin', url: '/topic/setting/address' },
  { name: '礼物盒', icon: 'gift', url: '/pages-boost/present/gift_box' },
  { name: '中奖', icon: 'trophy', url: '/pages/my/exchange_list' },
  { name: '拨打客服电话', icon: 'phone', type: 'phone' },
  { name: '青少年模式', icon: 'mood-kid', url: '/pages-live/zhibo/adolescent' },
  { name: '主播中心', icon: 'microphone-2', type: 'live' },
  { name: '分享', icon: 'share-3', type: 'appshare' },
]

/** The anchor centre, or for users without a verified identity the page to verify it. */
export function anchorTarget({ real_authentication_status }: Partial<UserInfo>): Target {
  return real_authentication_status === 1
    ? { url: '/pages-live/live/anchor', query: { type: 'live' } }
    : { url: '/topic/setting/account_legalize', query: { formTo: 'my' } }
}

export const equityOf = ({ point = 0, coupon_num = 0, red_packet_amt = 0 }: Partial<UserInfo>) => [
  { amount: point, title: '积分', text: '兑换好物', url: POINTS },
  { amount: coupon_num, title: '优惠券', text: '淘券享优惠', url: '/pages/my/coupon' },
  { amount: red_packet_amt, title: '红包', text: '红包余额', url: '/pages/activity/red_packet/details' },
]

/** Likes have no page. */
export function countersOf({ id, nickname, ...user }: Partial<UserInfo>) {
  const people = (type: number): Target => ({
    url: '/pages-live/record-video/focus',
    query: { type, title: nickname, user_id: id },
  })
  const own: Target = { url: '/pages-live/record-video/personalHome', query: { videoType: 1 } }
  return [
    { name: '获赞', count: user.works_likes },
    { name: '粉丝', count: user.fans, target: people(1) },
    { name: '关注', count: user.concerned, target: people(2) },
    { name: '动态', count: user.works, target: own },
  ]
}
