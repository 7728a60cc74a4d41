import type { Handlers } from '../call'
import { account } from './account'
import { address } from './address'
import { adverts } from './adverts'
import { afterSales } from './afterSales'
import { articles } from './articles'
import { cart } from './cart'
import { catalogue } from './catalogue'
import { core } from './core'
import { coupon } from './coupon'
import { goodsMethods } from './goods'
import { home } from './home'
import { login } from './login'
import { marks } from './marks'
import { markupbuy } from './markupbuy'
import { order } from './order'
import { pay } from './pay'
import { redPacket } from './redPacket'
import { saleMethods } from './sales'
import { themePages } from './themes'

/** Every method the backend answers, one file per group beside this one. */
export const handlers: Handlers = {
  ...core,
  ...account,
  ...address,
  ...adverts,
  ...afterSales,
  ...articles,
  ...cart,
  ...catalogue,
  ...coupon,
  ...goodsMethods,
  ...home,
  ...login,
  ...marks,
  ...markupbuy,
  ...order,
  ...pay,
  ...redPacket,
  ...saleMethods,
  ...themePages,
}
