import type { Handlers } from './call'
import { campaign, slot } from './pictures/addresses'
import { HOTLINE } from './hotline'
import { pointRules } from './seed/points'
import { survey } from './seed/survey'
import { store } from './store'
import { hotPage } from './home/hotPage'
import { signInOf } from './points/signIn'
import { countOpening } from './people/promotion'
import { bindPhone } from './sockets/push'

const guidePages = [
  campaign('一山一水|一壶', '从窑口直接寄出的茶器', 'kyusu.jade.hat-cup-of-tea.celadon.mist.arch.750x1624'),
  campaign('慢慢挑|不着急', '二十多家作坊的日常好物', 'paperlamp.night.glow.750x1624'),
  campaign('礼到|心到', '先送出去，再请他填地址', 'wrapped-gift.blush.dusk.moon.750x1624'),
]

/** Tab bar: what each tab opens, see `Content` in `src/domain/tabBar`, and its two icons. */
const tabBar = {
  url_app_index: 1,
  icon_app_index: slot('首页', 'home', 'note'),
  icon_app_index_checked: slot('首页', 'home-filled', 'red'),
  url_app_cate: 2,
  icon_app_cate: slot('发现', 'compass', 'note'),
  icon_app_cate_checked: slot('发现', 'compass-filled', 'red'),
  url_app_home: 5,
  icon_app_home: '/img/mark/he.svg',
  icon_app_home_checked: '/img/mark/he.on.svg',
  url_app_cart: 3,
  icon_app_cart: slot('购物车', 'shopping-cart', 'note'),
  icon_app_cart_checked: slot('购物车', 'shopping-cart-filled', 'red'),
  url_app_mine: 4,
  icon_app_mine: slot('我的', 'user', 'note'),
  icon_app_mine_checked: slot('我的', 'user-filled', 'red'),
}

export const settings = {
  ...tabBar,
  guide_page: guidePages.join(','),
  commission_open: 1,
  /** Hours of the daily flash sale. */
  limit_buy_start_time: 0,
  limit_buy_end_time: 24,
  limit_buy_remark: [
    '一、活动时间',
    '每天零点换一批商品，当日二十四点结束。页面可提前查看后两天的商品。',
    '',
    '二、限购',
    '每件商品标有每人限购件数，分多次下单合并计算。活动库存售完后，商品恢复日常价。',
    '',
    '三、优惠',
    '活动商品不与优惠券同享，可使用红包，并且包邮。',
    '',
    '四、付款',
    '下单后请在三十分钟内付款，逾期订单自动取消，库存退回活动。',
    '',
    '五、提醒',
    '后两天的商品可以设置提醒，也可随时取消。',
    '',
    '六、售后',
    '活动商品与日常商品享有同样的售后服务，退款以实付金额为准。',
  ].join('\n'),
  kill_switch: 1,
  new_user_pop_switch: 1,
  new_user_pop_image: campaign('见面礼', '注册送三张券', 'red-envelope.coupon.dusk.moon.566x754'),
  v3_share_img_list: [
    campaign('送你一件|好东西', '澜禾汇，慢慢挑', 'giftbox.jade.mist.arch.600x900'),
    campaign('一起来|逛园子', '手作、茶与礼物', 'tote.ochre.sand.moon.600x900'),
  ],
  pinpaijie: HOTLINE,
  point_remark: pointRules,
  goods_comments_word_count: 15,
  goods_comments_word_count_with_image: 10,
  goods_comments_word_count_image: 1,
  goods_comments_word_count_point: 10,
  goods_comments_word_count_image_points: 20,
}

const ignoreReport = () => {}

export const core: Handlers = {
  'guide.index': () => (store.settings.survey ? survey : { id: 0, tags: [] }),
  'user.getsetting': () => settings,
  'pages.hotpage'(_fields, { user, now }) {
    // With `today: false`, the page signs in for points at once, which would send guests to the login page.
    const signedIn = user ? signInOf(user, now) : { today: true, days: 0 }
    return hotPage(signedIn, now)
  },
  // The app is loaded from a server, so it needs no update package.
  'appplus.checkversion': ({ version }) => ({ ser_version: String(version), url: '', package: '', note: '' }),
  'user.trace'({ event_name }, { user, now }) {
    if (user && event_name === 'user_login') countOpening(user, now)
  },
  'gather.index': ignoreReport,
  'user.app_ad_log': () => ({ jump_url: '' }),
  'user.bindclient': ({ clientid }, { token }) => bindPhone(token, String(clientid).slice(0, 64)),
  'pushtask.click': ignoreReport,
  'weixinshare.share': ignoreReport,
}
