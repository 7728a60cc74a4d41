import type { Ground } from '../../pictures/grounds'
import type { PrintName } from '../../pictures/patterns'
import type { Material } from '../../pictures/shades'
import type { Goods, GroupBuy, Presale, ShipMethod } from '../../records'
import type { CategoryName } from '../categories'
import type { LabelName } from '../labels'
import type { MerchantName } from '../merchants'

/** One value of a specification group: what it adds to the price, and how it changes the picture. */
export interface SpecValue {
  extra?: number
  /** The tone, the print or the object that the picture shows instead. */
  tone?: Material
  print?: PrintName
  object?: string
}

/** A goods as one writes it down: prices in yuan, times in days from now. `stock` builds the record from it. */
export interface GoodsPlan {
  id: number
  merchant: MerchantName
  category: CategoryName
  name: string
  brief: string
  /** The object of its pictures, their ground, and what else stands there. */
  object: string
  tone?: Material
  /** What is painted, printed or woven on it. */
  print?: PrintName
  ground: Ground
  beside?: string
  /** More of the scene, such as the glow around a lantern. */
  scene?: string
  /** The scene that shows it in use, where its kind has no habit that fits. */
  used?: string
  video?: string
  price: number
  was?: number
  specs?: Record<string, Record<string, SpecValue>>
  /** Of each SKU. */
  stock?: number
  /** SKUs without stock, by their values joined with "/". */
  soldOut?: string[]
  labels?: LabelName[]
  sold: number
  /** Days since it came into the shop. */
  age: number
  /** Paragraphs of the description; the first is its heading. */
  story: string[]
  facts: Record<string, string>
  offShelf?: boolean
  shipMethod?: ShipMethod
  form?: Goods['form']
  canGift?: boolean
  activity?: number
  /** `batch`: which of the flash sale's batches, from 0. */
  kill?: { seckill: number; batch?: number; price: number; stock: number; limit: number }
  /** `month`: at whose end it is sent, from 1; without it, a week after the balance is paid. */
  presale?: Pick<Presale, 'total' | 'sold' | 'quota'> & {
    deposit?: number
    depositCounts?: number
    month?: number
  }
  groupBuy?: Pick<GroupBuy, 'limit' | 'alsoAlone' | 'isRecommended' | 'newcomersSince'> & {
    ladder: [number: number, price: number][]
  }
  markup?: number
  subscription?: Goods['subscription']
}
