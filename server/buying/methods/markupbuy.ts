import type { MarkupStanding } from '../../../src/contract/markupbuy'
import { toYuan } from '../../../src/domain/money'
import { cartContents, countedLines } from '../cart'
import { markupRecord, missingForAddOns, addOnProgress } from '../markup'
import { goodsOf, specText } from '../terms'
import { refuse, type Handlers } from '../../call'
import { store, type Markup, type User } from '../../store'

/** An add-on activity, and how far the user's cart meets its condition. */
export function addOnStatus(markup: Markup, user: User | null, now: number): MarkupStanding {
  const counted = user ? countedLines(user.id, now) : []
  const { rule, rule_value, start_ts, end_ts } = markupRecord(markup, now)
  const lacking = missingForAddOns(markup, counted)
  const reached = {
    ...addOnProgress(markup, counted),
    rule,
    rule_value,
    diff: rule === 1 ? lacking : lacking / 100,
  }
  return {
    markupbuy_activity: {
      id: markup.id,
      rule_name: markup.name,
      status_txt: '进行中',
      buy_limit: markup.limit,
      rule,
      rule_value,
      start_ts,
      end_ts,
    },
    markupbuy_activity_logic: {
      data: {
        markupbuy_acts: { [markup.id]: reached },
        list: user ? cartContents(user.id, now).list : [],
      },
    },
  }
}

export const markupbuy: Handlers = {
  'markupbuy.products_list': ({ markup_id }, call) => {
    const markup = store.markups.get(Number(markup_id)) ?? refuse('活动已结束')
    return {
      ...addOnStatus(markup, call.user, call.now),
      list: markup.offers.map(({ skuId, price }) => {
        const { sku, goods } = goodsOf(skuId)
        const place = store.stores.get(goods.storeIds[0] ?? 0)
        return {
          goods_id: goods.id,
          product_id: sku.id,
          goods_name: goods.name,
          image: sku.image,
          spes_desc: specText(goods, sku),
          sku_price: toYuan(price),
          price: toYuan(sku.price),
          sku_stock: sku.stock,
          sku_ship_method: goods.shipMethod === 4 ? 1 : goods.shipMethod,
          store_id: place?.id ?? 0,
          address: place?.address ?? '',
        }
      }),
    }
  },
}
