import { defineComponent } from 'vue'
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

export function pictureOf(item: object, props: { imgKey: string; standbyImgKey: string }, width?: number) {
  const fields = item as Record<string, string | undefined>
  return jumpHttp(fields[props.imgKey] || fields[props.standbyImgKey] || '', width)
}

/** Common part of the lists that show their items with `waterfalls-columns`. */
export const waterfallList = defineComponent({
  props: {
    /** Names of the fields that contain the picture of an item. The second one is used if the first is empty. */
    imgKey: { type: String, default: 'image' },
    standbyImgKey: { type: String, default: 'image' },
    skeletonCount: { type: Number, default: 0 },
    empty_text: { type: String, default: '暂无更多数据～' },
    empty_image: { type: String, default: 'basket' },
  },
  computed: {
    /** Props of `waterfalls-columns`. */
    columns() {
      const { picture, skeletonCount, empty_text: emptyText, empty_image: emptyPicture } = this
      return { picture, skeletonCount, emptyText, emptyPicture }
    },
  },
  methods: {
    picture(item: object, width?: number): string {
      return pictureOf(item, this, width)
    },
  },
})
