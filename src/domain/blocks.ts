import type { Block, BlockCoupon, BlockGoods, BlockPicture } from '@/contract/sharepage'
import { toCents } from './money'

interface BlockStyle {
  part: 'style1' | 'style2' | 'style3' | 'style4'
  /** A block with fewer entries is not shown. */
  minItems: number
  maxItems?: number
  /** Width to request from the image server, for a screen of 750 pixels. */
  width?: number
  /** Name of the block in reports. */
  label: string
}

const styles: Record<number, BlockStyle> = {
  1: { part: 'style1', minItems: 1, width: 750, label: '大占位图' },
  2: { part: 'style1', minItems: 1, width: 750, label: '小占位图' },
  3: { part: 'style2', minItems: 2, maxItems: 2, width: 340, label: '单排2张优惠券' },
  4: { part: 'style2', minItems: 1, maxItems: 1, width: 698, label: '单排单张优惠券' },
  5: { part: 'style3', minItems: 1, width: 342, label: '单排2商品' },
  6: { part: 'style3', minItems: 1, width: 342, label: '单排3商品' },
  7: { part: 'style2', minItems: 1, maxItems: 1, width: 698, label: '单排单排单张优惠券张优惠券' },
  8: { part: 'style2', minItems: 2, maxItems: 2, width: 340, label: '单排2张优惠券' },
  9: { part: 'style2', minItems: 3, maxItems: 3, width: 222, label: '单排3张优惠券' },
  10: { part: 'style2', minItems: 4, width: 289, label: '单排多张优惠券' },
  11: { part: 'style2', minItems: 1, maxItems: 1, width: 698, label: '批量发券' },
  12: { part: 'style4', minItems: 2, maxItems: 2, label: '' },
}

/** The entries are in the list of their kind: `pictures`, `coupons` or `goods`. */
export interface ShownBlock extends BlockStyle {
  id: number
  style: number
  pictures: BlockPicture[]
  coupons: BlockCoupon[]
  goods: BlockGoods[]
  /** Whether all coupons of the block are claimed together. They are shown as one coupon. */
  isBatch: boolean
}

const BATCH = 11

function shownBlock(block: Block): ShownBlock | null {
  const style = styles[block.style]
  if (!style) return null
  const items = [block.ext_items ?? []].flat()
  const isPicture = style.part === 'style1' || style.part === 'style4'
  const pictures = isPicture ? (items as BlockPicture[]).filter((one) => one.image_url) : []
  const isBatch = block.style === BATCH
  const batch = {
    coupon_id: 0,
    coupon_image_url: block.items_image_url ?? '',
    user_has: block.batch_user_has ?? 0,
  }
  const found = style.part === 'style2' ? (items as BlockCoupon[]) : []
  const coupons = isBatch && found.length ? [batch] : found
  const goods =
    style.part === 'style3' ? (block.goods ?? []).filter((one) => Number(one.marketable) === 1) : []
  if (pictures.length + coupons.length + goods.length < style.minItems) return null
  return {
    ...style,
    id: block.id,
    style: block.style,
    pictures: pictures.slice(0, style.maxItems),
    coupons: coupons.slice(0, style.maxItems),
    goods,
    isBatch,
  }
}

export const shownBlocks = (blocks: Block[]) => blocks.flatMap((block) => shownBlock(block) ?? [])

/** Price of an item in a block, and the price struck through beside it, in cents. 0 if there is none. */
export function blockPrice({ is_group_buy, group_buy_price, seckill, price, mktprice }: BlockGoods) {
  const killPrice = toCents(seckill?.kill_price ?? 0)
  if (Number(is_group_buy) === 1) return { price: toCents(group_buy_price), was: toCents(price) }
  if (killPrice) return { price: killPrice, was: toCents(price) }
  return { price: toCents(price), was: toCents(mktprice) }
}
