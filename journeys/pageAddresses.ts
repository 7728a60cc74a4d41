/**
 * Finds an order of the seed by its status and the name of an item. The order numbers contain the time, so they differ
 * in every run.
 */
export interface FindOrder {
  (state: string, name?: string): { order_id: string; merchant_id: number }
}

const orderAddress = (route: string, { order_id, merchant_id }: ReturnType<FindOrder>) =>
  `${route}?id=${order_id}&order_id=${order_id}&merchant_id=${merchant_id}`

/**
 * Addresses of pages, by the user who has data there. `orders` and `boost` belong to this user. Some pages that need
 * data from the previous page are in `pagesByTaps`.
 */
const addresses: Record<string, (orders: FindOrder, boost: number) => string[]> = {
  13800000001: (orders, boost) => [
    'pages/tab/tab',
    'pages/tab/live_list',
    'pages/tab/hot?id=1',
    'pages/tab/fenlie',
    'pages/tab/gouwuche',
    'pages/guide/guide',
    'pages/guide/guideNo',
    'pages/home/category_list',
    'pages/home/category?id=1',
    'pages/home/gong_text',
    'pages/home/gong_text_details?id=1',
    'pages/home/pinpaijie?id=101',
    'pages/home/pinpaijie_list',
    'pages/home/pinpaijie_cats?id=101',
    'pages/search/search',
    'pages/search/search?word=茶&type=1',
    'pages/search/search_goods',
    'pages/search/search_shop?id=101',
    'pages/shangpin/shangpin?id=1',
    'pages/shangpin/shangpin_hot?id=2&titleText=园子里的热闹',
    'pages/shangpin/shangpin_remen?id=24&module_id=2',
    'pages/shangpin/shangpin_kongjian?id=40&module_id=4',
    'pages/shangpin/shangpin_songli',
    'pages/shangpin/shangpin_dianpuxinpin?id=101',
    'pages/shangpin/shangpin_details?id=1001',
    'pages/shangpin/shangpin_details?id=1005',
    'pages/shangpin/shangpin_details?id=1012',
    'pages/shangpin/shangpin_details?id=1803',
    'pages/shangpin/shangpin_preview?id=1001',
    'pages/shangpin/shangpin_comment?id=1001',
    'pages/shangpin/store_lists?id=1803',
    'pages/shangpin/themepage?id=2',
    'topic/shangpin/themepage?id=1011&shop_id=101',
    'topic/shangpin/shangpin_new_goods?id=101',
    'topic/shangpin/shop_cats_goods?id=10101&shop_id=101&title=壶',
    'pages/kill/list?id=1',
    'pages/kill/home',
    'pages/xianshi/shangpin_xianshi',
    'pages/xianshi/xianshi_guize',
    'pages/markup/pieced?markup_id=1',
    'pages/markup/products_list?markup_id=1',
    'pages/package/list',
    'pages/package/detail?id=2',
    'pages/package/guize?title=规则&type=1',
    'pages-boost/coupon/coupon_center',
    'pages-boost/coupon/coupon_list?id=0',
    'pages/my/coupon',
    'pages/my/coupon_history',
    'pages/my/coupon_guize',
    'pages/my/coupon_selete?id=101&type=shop',
    'pages/my/share_coupon?id=3',
    'pages/my/favorite',
    'pages/my/footprint',
    'pages/my/sale',
    'pages/my/tuangou',
    'pages/my/my_promote',
    'pages/my/promote_code',
    'pages/my/income_detail',
    'pages/my/exchange_list',
    'pages/root_report/home',
    'pages/order/my_order',
    'pages/order/my_order?from=food',
    'pages/order/pay_result?payStatus=true',
    'pages/order/invoice',
    orderAddress('pages/order/order_details', orders('待付款')),
    orderAddress('pages/order/order_details', orders('待发货')),
    orderAddress('pages/order/order_details', orders('待收货')),
    orderAddress('pages/order/order_details', orders('待评价', '礼品卡')),
    orderAddress('pages/order/order_details', orders('待核销')),
    orderAddress('pages/order/order_details', orders('已取消')),
    orderAddress('pages/order/refund', orders('待发货')),
    orderAddress('pages/e_voucher/ver_record', orders('部分核销')),
    'pages/e_voucher/my_ver_record',
    'pages/msg/msg',
    'pages/msg/msg_list',
    'pages/msg/news?merchant=101',
    'pages/msg/web_view?id=101',
    'pages/msg/external_view',
    'b2b/customer_service/customer_service',
    'b2b/customer_service/customer_service_chat?id=101',
    'topic/setting/setting',
    'topic/setting/account',
    'topic/setting/account_legalize',
    'topic/setting/legalize_notice',
    'topic/setting/gerenziliao',
    'topic/setting/edit_password',
    'topic/setting/retrieve_pwd',
    'topic/setting/guanyuwomen',
    'topic/setting/shiyongshuoming',
    'topic/setting/address',
    'topic/setting/add_address',
    'topic/setting/address_sel',
    'pages/login/yonghuxieyi',
    'pages/login/yinsizhengce',
    'pages/login/gouwubaozhang',
    'pages/login/zhuxiaoxieyi',
    'pages/login/invitation_code',
    'pages-boost/boost/list',
    'pages-boost/boost/boost_order',
    `pages-boost/boost/boost_details?id=${boost}`,
    'pages-boost/boost/guize',
    'pages-boost/spell_group/list',
    'pages-boost/spell_group/guize',
    'pages/activity/blocks/home?id=1',
    'pages/activity/blocks/home?id=2',
    'pages/activity/blocks/home?id=4',
    'pages/activity/red_packet/home?id=1',
    'pages/activity/red_packet/details',
    'pages/activity/red_packet/introduce',
    'topic/lottery/slot_game?id=1&code=1',
    'topic/lottery/slot_game_old?id=2&code=1',
    'topic/page/1212?id=1',
    'topic/page/christmas?id=2',
    'topic/page/yuandan?id=3',
    'topic/page/nianhuo?id=4',
    'topic/page/qinziyou?id=5',
    'topic/page/yishu?id=6',
    'topic/page/618?id=7',
    'topic/question/index',
    'b2b/common_topic/11_11_huodong',
    'b2b/common_topic/coupon_page',
    'b2b/common_topic/coupon_huodong',
    'b2b/common_topic/dingzhi_page',
    'b2b/common_topic/dingzhi_liucheng',
    'b2b/shuangshiyi/shuangshiyi',
    'b2b/shuangshiyi/gonglue',
    'b2b/shuangshiyi/fanchang',
    'b2b/shuangshiyi/gouwugonglue',
    'b2b/gonglue/christmas',
    'b2b/my_exchange/my_exchange',
    'b2b/my_exchange/my_exchange_list',
    'b2b/my_exchange/exchange',
    'b2b/my_exchange/exchange_list',
    'b2b/my_exchange/vomo_exchange',
    'pages-live/integral/integral',
    'pages-live/integral/integral_log',
    'pages-live/integral/exchange_log',
    'pages-live/integral/shangpin_detail?id=101',
    'pages-live/integral/shangpin_detail?id=11',
    'pages-live/integral/guize',
    'pages-live/zhibo/live_player?id=701',
    'pages-live/zhibo/live_player?id=705&isShare=true',
    'pages-live/zhibo/video_detail?type=videos&id=311',
    'pages-live/zhibo/video_shop?id=101',
    'pages-live/zhibo/live_pusher?id=700',
    'pages-live/zhibo/adolescent',
    'pages-live/zhibo/adolescent_password',
    'pages-live/zhibo/jubao?id=701',
    'pages-live/zhibo/lottery_guize',
    'pages-live/found/cover_detail?id=10',
    'pages-live/found/one_page?id=1',
    'pages-live/found/topic',
    'pages-live/record-video/personalHome?user_id=31',
    'pages-live/record-video/focus?type=1&user_id=31',
    'pages-live/record-video/msg',
    'pages-live/record-video/search',
    'pages/food/dish_set',
    'pages/food/dish_home?s_id=202',
    'pages/food/dish_home?s_id=203&row_no=A3',
    'pages/food/dish_fixed_set?fpid=1',
    'pages/food/famous_chef?s_id=202',
    'pages/food/addressList',
    'pages/food/add_address',
    'pages/food/coupon_shop_list?id=55',
    'pages/hotel/home?s_id=301',
    'pages/hotel/facilityDetails?s_id=301',
    'pages/hotel/license?s_id=301',
    'pages/hotel/roomDetails?s_id=301&merchant_id=301&goods_id=30103',
    'pages/hotel/comment?s_id=301',
    'pages/hotel/instructions',
  ],
  13800000015: () => [
    'pages-boost/present/gift_box?type=1',
    'pages-boost/present/gift_box?type=2',
    'pages/my/exchange_list',
  ],
  13800000018: () => [
    'pages-live/live/anchor',
    'pages-live/live/goods',
    'pages-live/live/goods?type=2',
    'pages-live/live/goods?type=3',
    'pages-live/live/goods_details?id=1005&target_type=shopwindow&target_id=18',
    'pages-live/live/live_state',
    'pages-live/live/bill',
    'pages-live/live/account',
    'pages-live/live/violation_log',
    'pages-live/live/history',
    'pages-live/live/bill_guize',
    'pages-live/live/live_guize',
    'pages-live/live/live_agreement',
    'pages-live/record-video/user_goods?user_id=18',
    'pages-live/record-video/personalHome?user_id=18',
  ],
  13800000020: () => ['b2b/my_exchange/my_exchange_list', 'b2b/my_exchange/sub_card_delivery_info?id=10071'],
  13800000021: () => [
    'pages/e_voucher/b_scan_verification',
    'pages/e_voucher/b_m_verification',
    'pages/e_voucher/b_verification_logs',
  ],
  13800000022: (orders) => [
    'pages/order/my_order?from=hotel',
    orderAddress('pages/hotel/order_details', orders('预订成功')),
  ],
}

/**
 * Pages that user 13800000001 opens by tapping these buttons, and then sees `shows`. `card`: text that identifies the
 * order in a list.
 */
export const pagesByTaps = [
  { from: 'pages/my/coupon', taps: ['去使用'], to: 'pages/shangpin/shangpin_coupon', shows: '¥' },
  {
    from: 'pages/shangpin/shangpin_details?id=1001',
    taps: ['立即购买', '确定'],
    to: 'pages/order/edit_order',
    shows: '提梁壶',
  },
  {
    from: 'pages/order/my_order?type=4',
    taps: [/雨后苔痕藤条香薰/],
    to: 'pages/order/assess',
    shows: '描述相符',
  },
  {
    from: 'pages/order/my_order?type=3',
    card: '5个品种',
    taps: ['查看物流'],
    to: 'pages/order/logistics',
    shows: '配送信息',
  },
  {
    from: 'pages/food/dish_home?s_id=202',
    taps: ['证照公示'],
    to: 'pages/food/commitment',
    shows: '营业执照',
  },
  {
    from: 'pages/food/dish_detail?id=2010002&merchant_id=201&ship_method=5',
    taps: ['立即购买', '去支付', '支付', '确认支付', '查看订单'],
    to: 'pages/order/my_order',
    shows: '半山灶房',
  },
]

const noOrders: FindOrder = () => ({ order_id: '', merchant_id: 0 })

/** Users, with the folders that have pages for them. */
export const areasByUser = Object.entries(addresses).map(([mobile, pages]) => ({
  mobile,
  areas: [...new Set(pages(noOrders, 0).map(areaOf))],
}))

function areaOf(address: string) {
  return address.split('/').slice(0, 2).join('/')
}

/** A user has a boost only after starting one. */
async function startBoost(url: string, token: string) {
  const body = JSON.stringify({ activity_id: 1, goods_id: 2314 })
  const reply = await fetch(`${url}/api?method=helpingactivities.launch&token=${token}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body,
  })
  return ((await reply.json()) as { data: { id: number } }).data.id
}

export async function fetchAddresses(url: string, token: string, mobile: string, area?: string) {
  const reply = await fetch(`${url}/api?method=order.getorderlist&token=${token}&page=1&limit=100`)
  type Row = {
    order_id: string
    merchant_id: number
    order_status_label: string
    products: { name: string }[]
  }
  const rows: Row[] = Object.values(((await reply.json()) as { data: { list: Row[] } }).data.list)
  const orders: FindOrder = (state, name = '') =>
    rows.find(
      (row) => row.order_status_label === state && row.products.some((one) => one.name.includes(name)),
    )!
  const boost = await startBoost(url, token)
  return addresses[mobile]!(orders, boost).filter((address) => !area || areaOf(address) === area)
}
