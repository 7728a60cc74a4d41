import type { Ground } from '../../pictures/grounds'
import type { PrintName } from '../../pictures/patterns'
import type { Material } from '../../pictures/shades'
import type { Goods, GroupBuy, Presale, ShipMethod } from '../../records'
import type { CategoryName } from '../categories'
import type { LabelName } from '../labels'
import type { MerchantName } from '../merchants'

/** One value of a specification: what it adds to the price, and how it changes the picture. */
export interface SpecValue {
  extra?: number
  /** Tone, print or object that the picture shows instead. */
  tone?: Material
  print?: PrintName
  object?: string
}

/** An item in short form, with prices in yuan. `buildGoods` makes the record from it. */
export interface GoodsPlan {
  id: number
  merchant: MerchantName
  category: CategoryName
  name: string
  brief: string
  /** Thing in the pictures, or several for a set. `ground` and `beside`: background and other things in some of them. */
  object: string
  tone?: Material
  /** Motif or pattern on the object. */
  print?: PrintName
  ground: Ground
  beside?: string
  /** Further words for the scene, such as the glow around a lantern. */
  scene?: string
  video?: string
  price: number
  was?: number
  specs?: Record<string, Record<string, SpecValue>>
  /** Units of each SKU that is not sold out. */
  stock?: number
  /** SKUs without stock, by their values joined with "/". */
  soldOut?: string[]
  labels?: LabelName[]
  sold: number
  /** Days since the item was added to the shop. */
  age: number
  /** Paragraphs of the description; the first is its heading. */
  story: string[]
  facts: Record<string, string>
  offShelf?: boolean
  shipMethod?: ShipMethod
  /** Stores where the goods are collected or used, if not all of the shop. */
  stores?: number[]
  form?: Goods['form']
  canGift?: boolean
  activityPrice?: number
  /** `batch`: index of the batch in the flash sale. */
  kill?: { seckill: number; batch?: number; price: number; stock: number; limit: number }
  /** `month`: the goods are shipped at the end of this month, from 1. Without it, they are shipped in 20 days. */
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
