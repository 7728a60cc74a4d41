import type { Booking, ListedLine, OrderState } from '@/contract/order'
import type { OrderEvaluation, UserSetting } from '@/contract/user'
import { OrderType } from '@/contract/codes'

export interface OrderToEvaluate extends Pick<
  OrderState,
  'order_id' | 'merchant_id' | 'merchant_name' | 'order_type'
> {
  products: ListedLine[]
  hotel?: Booking
}

/** A score of 0 means that the user gave none. */
export interface GoodsEvaluation {
  goods: ListedLine
  /** All specifications of the item that were bought. */
  addon: string
  score: number
  comment: string
  images: string[]
}

/** One evaluation for each item, even if several specifications of it were bought. */
export function goodsEvaluations({ products }: OrderToEvaluate): GoodsEvaluation[] {
  const byGoods = new Map<number, GoodsEvaluation>()
  for (const goods of products) {
    const known = byGoods.get(goods.goods_id)
    if (known) known.addon += `,${goods.addon}`
    else byGoods.set(goods.goods_id, { goods, addon: goods.addon, score: 0, comment: '', images: [] })
  }
  return [...byGoods.values()]
}

export const orderScores = () => ({ logistics: 0, service: 0 })
export const stayScores = () => ({
  score_clean: 0,
  score_service: 0,
  score_environment: 0,
  score_facilities: 0,
})
/** Names of the scores for a stay. */
export const stayAspects: [name: string, field: keyof ReturnType<typeof stayScores>][] = [
  ['卫生', 'score_clean'],
  ['服务', 'score_service'],
  ['环境', 'score_environment'],
  ['设施', 'score_facilities'],
]

const MAX_SCORE = 5

export function evaluationOf(
  { order_id, merchant_id, order_type }: OrderToEvaluate,
  evaluations: GoodsEvaluation[],
  { logistics, service }: ReturnType<typeof orderScores>,
  stay: ReturnType<typeof stayScores>,
): OrderEvaluation {
  return {
    order_id,
    merchant_id,
    comments: evaluations.map(({ goods, addon, score, comment, images }) => ({
      describe: score || MAX_SCORE,
      goods_id: goods.goods_id,
      content: comment,
      images: images.join(','),
      addon,
      ...(order_type === OrderType.hotel && stay),
    })),
    logistics: logistics || MAX_SCORE,
    service: service || MAX_SCORE,
  }
}

export function evaluationHint(setting: Partial<UserSetting> | null) {
  const settingOf = (name: '' | '_with_image' | '_image' | '_point' | '_image_points') =>
    Number(setting?.[`goods_comments_word_count${name}`]) || 0
  const [points, withPictures] = [settingOf('_point'), settingOf('_image_points')]
  if (!points || !withPictures) return '提供更多评价内容，可以帮助更多想买的人'
  const words = `${settingOf('')}字以上评价或${settingOf('_with_image')}字以上带${settingOf('_image')}图评价`
  return `完成优质评价最高可得${Math.max(points, withPictures)}积分（${words}，不含标点符号及特殊字符）`
}

/** Seconds after `out_ts` until a stay counts as over: 14:00 on its last day. */
const EVALUATION_DELAY = 14 * 3600

export const isStayOver = ({ out_ts }: Pick<Booking, 'out_ts'>, now: number) =>
  now >= out_ts + EVALUATION_DELAY
