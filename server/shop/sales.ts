import type { SaleGoods } from '../../src/contract/group'
import { sum } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Call, type Handlers } from '../call'
import { sized } from '../pictures/addresses'
import { batchHours, mainSku, saleStock, seckillTime, yuan } from '../prices'
import { store, type Goods, type Seckill } from '../store'
import { goodsOnSale } from './goodsSearch'

const platformSales = () => [...store.seckills.values()].filter(({ merchantId }) => merchantId === 0)

/** The platform's daily flash sales, the running one first. */
const dailySales = (now: number) =>
  platformSales()
    .filter(({ batches }) => !batches)
    .sort((a, b) => seckillTime(a, now).from - seckillTime(b, now).from)

/** The flash sale that has several batches a day. */
const batchSale = () => platformSales().find(({ batches }) => batches)!

const goodsOf = ({ id }: Seckill) => goodsOnSale().filter(({ seckillId }) => seckillId === id)

/** Goods with pieces left in today's flash sale. */
export const todaysGoods = (now: number) =>
  goodsOf(dailySales(now)[0]!).filter(({ skus }) => skus.some(saleStock))

export function saleBatches(now: number) {
  const sale = batchSale()
  const inSale = goodsOf(sale)
  return sale.batches!.map((_, batch) => ({
    pici: batch + 1,
    ...batchHours(sale, batch),
    until: seckillTime(sale, now, batch).until,
    skus: inSale
      .filter(({ seckillBatch }) => seckillBatch === batch)
      .map((goods) => ({ goods, sku: goods.skus.find(saleStock) ?? goods.skus[0]! })),
  }))
}

/** Popularity from 1 to 5. Each step stands for about twice as many sold pieces. */
const popularityOf = ({ sold }: Goods) => Math.max(1, Math.min(5, Math.round(Math.log2(sold / 150))))

const dateOf = (sale: Seckill, now: number) => timeToDate(seckillTime(sale, now).from, true)

function saleGoods(goods: Goods, date: string, { user, now }: Call): SaleGoods {
  const saleSkus = goods.skus.filter(({ kill }) => kill)
  // The SKU that the page of the item opens with, if it is in the sale.
  const { price, kill } = saleSkus.find((sku) => sku === mainSku(goods, now)) ?? saleSkus[0]!
  const left = sum(saleSkus.map(saleStock))
  return {
    id: goods.id,
    goods_id: goods.id,
    name: goods.name,
    merchant_name: store.merchants.get(goods.merchantId)!.name,
    image_url: sized(goods.image, 300, 300),
    kill_price: yuan(kill!.price),
    origin_price: yuan(price),
    kill_stock: left,
    // The number sold stays the same all day, so that the percentage rises as the stock falls.
    kill_stock_all: left + 20 + (goods.id % 80),
    is_notice: store.reminders.has(`${user?.id} ${goods.id} ${date}`) ? 1 : 0,
  }
}

export const saleMethods: Handlers = {
  'group.getlist'(_fields, call) {
    return Object.fromEntries(
      dailySales(call.now).map((sale) => {
        const date = dateOf(sale, call.now)
        return [date, goodsOf(sale).map((goods) => saleGoods(goods, date, call))]
      }),
    )
  },
  'group.gettimelist': (_fields, { now }) => dailySales(now).map((sale) => dateOf(sale, now)),
  'group.notice'({ goods_id, activity_date, wanted }, call) {
    if (!store.goods.has(Number(goods_id))) refuse('商品不存在')
    if (!dailySales(call.now).some((sale) => dateOf(sale, call.now) === activity_date)) refuse('活动不存在')
    const reminder = `${call.requireUser().id} ${Number(goods_id)} ${activity_date}`
    if (wanted ?? !store.reminders.has(reminder)) store.reminders.add(reminder)
    else store.reminders.delete(reminder)
  },

  'seckill.product_list'(_fields, { now }) {
    const sale = batchSale()
    const { from, until } = seckillTime(sale, now)
    return {
      name: sale.name,
      start_ts: timeToDate(from),
      end_ts: timeToDate(until),
      pici_list: saleBatches(now).map(({ pici, start, end, skus }) => ({
        pici,
        start,
        end,
        skus: skus.map(({ goods, sku }) => ({
          goods_id: goods.id,
          product_id: sku.id,
          goods_name: goods.name,
          goods_image_url: sized(goods.image, 340, 340),
          price: yuan(sku.price),
          kill_price: yuan(sku.kill!.price),
          kill_stock: saleStock(sku),
          hot: popularityOf(goods),
        })),
      })),
    }
  },
}
