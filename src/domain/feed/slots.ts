import type { SaleBatch, SlotItem } from '@/contract/v4homepage'
import { currentBatch } from '../goods/dailySale'
import type { Yuan } from '../money'

interface SlotGoods {
  image: string
  price: Yuan
}

/** A slot beside the carousel: a picture, or pages of at most two goods. */
export type FeedSlot =
  | { kind: 'picture'; item: SlotItem }
  | { kind: 'flash'; item: SlotItem; pages: SlotGoods[][]; batches: SaleBatch[] }
  | { kind: 'group'; item: SlotItem; pages: SlotGoods[][] }

/**
 * Divides goods into pages of two. A last single item is shown together with the first one, unless it is the only item.
 */
function toPairs(goods: SlotGoods[]) {
  const all = goods.length > 2 && goods.length % 2 ? [...goods, goods[0]!] : goods
  return Array.from({ length: Math.ceil(all.length / 2) }, (_, page) => all.slice(page * 2, page * 2 + 2))
}

function fillSlot(item: SlotItem, now: number): FeedSlot | null {
  if (item.ad_type === 'jump') return { kind: 'picture', item }
  if (item.ad_type === 'kill') {
    const batches = item.kill_list?.pici_list ?? []
    const goods = currentBatch(batches, now)?.batch.skus.map((sku) => ({
      image: sku.goods_image_slide_url,
      price: sku.kill_price,
    }))
    return goods ? { kind: 'flash', item, pages: toPairs(goods), batches } : null
  }
  const goods = item.groupbuy_list?.data?.map((one) => ({
    image: one.group_buy_img,
    price: one.group_buy_price,
  }))
  return goods?.length ? { kind: 'group', item, pages: toPairs(goods) } : null
}

/** The upper and the lower slot. Each shows its first item that has content at `now`. */
export function sideSlots(items: SlotItem[], now: number): (FeedSlot | undefined)[] {
  return [2, 3].map((position) => {
    for (const item of items) {
      const slot = item.ad_position === position && fillSlot(item, now)
      if (slot) return slot
    }
    return undefined
  })
}
