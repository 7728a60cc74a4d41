import { toYuan } from '../money'
import type { Offer } from './priceKind'
import type { GoodsRecord } from './record'

/** The card that goes along into the chat with the shop, under `goodsMsg`. */
export function chatCard({ id, image_url, name }: GoodsRecord, offer: Offer) {
  return { id, image: image_url, name, price: toYuan(offer.price) }
}

/** What the share page tells of the goods, under `$shareObjPage`. It adds nothing but the link. */
export function shareCard({ merchant, name, brief, image_url, album }: GoodsRecord) {
  return { title: `【${merchant.name}】 ${name}`, name, summary: brief, image_url, share_img: album[0] ?? '' }
}
