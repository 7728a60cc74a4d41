import type { CardGoods } from '@/components/goods/goods-card.vue'
import { jumpHttp } from '@/config/common/picture'
import type { GoodsLabel } from '@/contract/goods'
import { cardPrice, type PricedGoods } from '@/domain/goods/card'

/** An item in a list of goods. It may also be a film or an image post. */
export interface GoodsItem extends PricedGoods {
  content_type?: number
  goods_id: number | string
  name?: string
  /** Title of a film or an image post. */
  title?: string
  label_ids?: GoodsLabel[] | null
}

const MAX_LABELS = 3

export function goodsCard(item: GoodsItem, image: string): CardGoods {
  return {
    ...cardPrice(item),
    name: item.name ?? '',
    image,
    labels: item.label_ids?.slice(0, MAX_LABELS),
  }
}

/** Names of the fields that contain the picture of an item. The second one is used if the first is empty. */
export const pictureProps = {
  imgKey: { type: String, default: 'image' },
  standbyImgKey: { type: String, default: 'image' },
}

export function pictureOf(item: object, props: { imgKey: string; standbyImgKey: string }, width?: number) {
  const fields = item as Record<string, string | undefined>
  return jumpHttp(fields[props.imgKey] || fields[props.standbyImgKey] || '', width)
}

export const stateProps = {
  skeletonCount: { type: Number, default: 0 },
  empty_text: { type: String, default: '暂无更多数据～' },
  empty_image: { type: String, default: 'basket' },
}
