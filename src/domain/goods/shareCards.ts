import { toYuan } from '../money'
import type { Offer } from './currentOffer'
import type { GoodsRecord } from './record'

/** Card of an item for the chat with the shop, saved under `goodsMsg`. */
export function chatCard({ id, image_url, name }: GoodsRecord, offer: Offer) {
  return { id, image: image_url, name, price: toYuan(offer.price) }
}

/** Data of an item for the share page, saved under `$shareObjPage`. The page adds the link and an icon. */
export function shareCard({ merchant, name, brief, image_url, album }: GoodsRecord) {
  return { title: `【${merchant.name}】 ${name}`, name, summary: brief, image_url, share_img: album[0] ?? '' }
}
