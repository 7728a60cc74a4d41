import type { Handlers } from './call'
import { anchoring } from './live/anchoring'
import { ownGoods } from './live/ownGoods'
import { bills } from './live/bills'
import { draws } from './live/draws'
import { payouts } from './live/payouts'
import { vouchers } from './buying/methods/vouchers'
import { watching } from './live/watching'
import { account } from './people/account'
import { address } from './buying/methods/address'
import { adverts } from './home/adverts'
import { afterSales } from './buying/methods/afterSales'
import { articles } from './home/articles'
import { boost } from './buying/methods/boost'
import { cart } from './buying/methods/cart'
import { catalogue } from './shop/catalogue'
import { chatMethods } from './chat/methods'
import { contentMethods } from './contents/methods'
import { followMethods } from './contents/follows'
import { publishing } from './contents/publishing'
import { complaints } from './people/complaints'
import { core } from './core'
import { codes } from './cards/codes'
import { subscriptions } from './cards/subscriptions'
import { coupon } from './buying/methods/coupon'
import { foodMethods } from './food/methods'
import { foodOrders } from './food/orders'
import { firstCoupons } from './buying/methods/firstCoupons'
import { gift } from './buying/methods/gift'
import { goodsMethods } from './shop/goods'
import { groupBuy } from './buying/methods/groupBuy'
import { home } from './home/home'
import { hotelMethods } from './hotel/methods'
import { login } from './people/login'
import { lotteryMethods } from './lottery/methods'
import { marks } from './people/marks'
import { markupbuy } from './buying/methods/markupbuy'
import { notices } from './people/notices'
import { order } from './buying/methods/order'
import { pack } from './buying/methods/pack'
import { pay } from './buying/methods/pay'
import { pointMethods } from './points/methods'
import { prizes } from './prizes/methods'
import { promotion } from './people/promotion'
import { realNameMethods } from './people/realName'
import { redPacket } from './buying/methods/redPacket'
import { blockMethods } from './campaigns/blockPages'
import { questionnaireMethods } from './campaigns/questionnaire'
import { redPackets } from './campaigns/redPackets'
import { saleMethods } from './shop/sales'
import { searching } from './shop/search'
import { shopWindow } from './people/shopWindow'
import { storefront } from './shop/storefront'
import { youth } from './people/youth'
import { themePages } from './home/themes'
import { topicMethods } from './home/topics'

/** Methods that the trial backend supports, except `images.upload`. To find one, search for its name in quotes. */
export const handlers: Handlers = {
  ...core,
  ...account,
  ...address,
  ...adverts,
  ...afterSales,
  ...articles,
  ...blockMethods,
  ...boost,
  ...cart,
  ...catalogue,
  ...chatMethods,
  ...followMethods,
  ...complaints,
  ...contentMethods,
  ...codes,
  ...coupon,
  ...firstCoupons,
  ...foodMethods,
  ...foodOrders,
  ...gift,
  ...goodsMethods,
  ...groupBuy,
  ...home,
  ...hotelMethods,
  ...login,
  ...lotteryMethods,
  ...marks,
  ...notices,
  ...markupbuy,
  ...order,
  ...pack,
  ...pay,
  ...pointMethods,
  ...prizes,
  ...promotion,
  ...publishing,
  ...realNameMethods,
  ...redPacket,
  ...questionnaireMethods,
  ...redPackets,
  ...saleMethods,
  ...searching,
  ...shopWindow,
  ...storefront,
  ...subscriptions,
  ...vouchers,
  ...themePages,
  ...anchoring,
  ...ownGoods,
  ...watching,
  ...draws,
  ...bills,
  ...payouts,
  ...topicMethods,
  ...youth,
}
