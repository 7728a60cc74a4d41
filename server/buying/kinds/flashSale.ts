import { refuse } from '../../call'
import { seckillOf } from '../../prices'
import { minuteOf } from '../../time'
import { fromStock } from './draft'
import { goodsKind } from './goods'

/** A limited number of pieces at a low price during the sale. They ship free, but coupons do not apply. */
export const flashSale = goodsKind({
  terms(goods, sku, { now }) {
    const sale = seckillOf(goods, now)
    // Right after a sale has ended, this can already be the next one.
    if (sale && now < sale.from) refuse(`抢购${minuteOf(sale.from)}开始`)
    const { kill } = sku
    if (!kill || !sale || now > sale.until) return refuse('抢购已结束')
    const takes = [fromStock(sku), { from: 'flashSale' as const, id: sku.id, units: 1 }]
    return { price: kill.price, takes, limit: kill.limit, limitedSince: sale.from }
  },
  hasNoCoupons: true,
  isShippedFree: true,
})
