import type { Goods, Seckill, Sku } from '@/contract/goods'
import { readGoods } from './record'

/** Noon of a day on which the flash sale and the group buy below are open. */
export const NOON = new Date(2026, 4, 17, 12).getTime()

const sku = {
  id: 11,
  merchant_id: 3,
  price: '100',
  mktprice: '120',
  aprice: '80',
  stock: 5,
  origin_stock: 0,
  is_show: 1,
  marketable: 1,
  default_spes_desc: [],
} as unknown as Sku

const goods = {
  id: 1,
  merchant: { name: '听山窑' },
  merchant_id: 3,
  stock: 5,
  quota: 0,
  marketable: 1,
  ship_method: 1,
  is_nomal_virtual: 1,
  isfav: 'false',
  product: sku,
} as unknown as Goods

export function makeGoods(own: Partial<Goods> = {}, ownSku: Partial<Sku> = {}) {
  return readGoods({ ...goods, ...own, product: { ...sku, ...ownSku } })
}

export const seckill = (own: Partial<Seckill> = {}) =>
  ({
    seckill_id: 7,
    kill_price: '60',
    kill_stock: 3,
    kill_limit: 2,
    start_ts: '2026-05-16 00:00:00',
    end_ts: '2026-05-18 00:00:00',
    seckill_merchant: 3,
    status: 1,
    ...own,
  }) as Seckill

export const groupBuy = {
  group_buy: {
    id: 9,
    ladder: JSON.stringify([
      { number: 2, price: 90, is_default: 1 },
      { number: 5, price: 70, is_default: 0 },
    ]),
    end_time: '2026-05-17',
    limit: 2,
    is_original: 1,
  },
  group_buy_price: 90,
} satisfies Partial<Goods>

export const presale = (deposit: number) => ({
  price: { price: 100, deposit, expend: 0 },
  model: 1 as const,
  total_sale: 10,
  has_sale: 7,
  pre_start_at: 0,
  pre_end_at: 0,
  pay_start_at: 0,
  pay_end_at: 0,
  last_delivery_at: 0,
})
