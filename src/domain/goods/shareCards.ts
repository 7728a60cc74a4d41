import { toYuan } from '../money'
import type { Offer } from './currentOffer'
import type { GoodsRecord } from './record'

/** Card of an item for the chat with the shop, saved under `goodsMsg`. */
export function chatCard({ id, image_url, name }: GoodsRecord, offer: Offer) {
  return { id, image: image_url, name, price: toYuan(offer.price) }
}

/** Data to share an item, without the link. */
export function shareCard({ merchant, name, brief, image_url, album }: GoodsRecord) {
  return { title: `【${merchant.name}】 ${name}`, name, summary: brief, image_url, share_img: album[0] ?? '' }
}
