import type { CardGoods } from '@/components/goods/goods-card.vue'
import { jumpHttp } from '@/config/common/picture'
import type { GoodsLabel } from '@/contract/goods'
import { cardPrice, type PricedGoods } from '@/domain/goods/card'

/** A goods among other goods and contents, as a feed or a shop lists it. */
export interface GoodsItem extends PricedGoods {
  content_type?: number
  goods_id: number | string
  name?: string
  /** Of a video or a post. */
  title?: string
  label_ids?: GoodsLabel[] | null
}

const MOST_LABELS = 3

export function goodsCard(item: GoodsItem, image: string): CardGoods {
  return {
    ...cardPrice(item),
    name: item.name ?? '',
    image,
    labels: item.label_ids?.slice(0, MOST_LABELS),
  }
}

/** Which fields of an item hold its picture; all waterfalls have these props. */
export const pictureProps = {
  imgKey: { type: String, default: 'image' },
  standbyImgKey: { type: String, default: 'image' },
}

export function pictureOf(item: object, props: { imgKey: string; standbyImgKey: string }, width?: number) {
  const fields = item as Record<string, string | undefined>
  return jumpHttp(fields[props.imgKey] || fields[props.standbyImgKey] || '', width)
}

/** What a waterfall shows while its page loads, and when there is nothing. */
export const stateProps = {
  skeletonCount: { type: Number, default: 0 },
  empty_text: { type: String, default: '暂无更多数据～' },
  /** A drawing of the empty state. */
  empty_image: { type: String, default: 'basket' },
}
