import { CANCEL } from './orders'

const REFUNDED = '取消后，款项将在1至3个工作日内原路退回。'

/** By what is asked for: a type of after-sales, or how a kind of order is cancelled. */
const reasonsFor: Record<number, { tips?: string; reasons: string[] } | undefined> = {
  1: { reasons: ['多拍、错拍、不想要', '未收到货', '商品与描述不符', '商品有瑕疵', '运输中损坏'] },
  2: { reasons: ['七天无理由退货', '商品与描述不符', '商品有瑕疵', '运输中损坏', '发错商品'] },
  3: { reasons: ['规格不合适', '商品有瑕疵', '运输中损坏', '发错商品'] },
  [CANCEL]: { tips: REFUNDED, reasons: ['不想要了', '商品选错了', '地址或电话填错了', '迟迟没有发货'] },
  // Meals: one of their dishes, the order before and after it is paid.
  5: { reasons: ['餐品漏送、少送', '餐品与描述不符', '餐品变质或有异物', '包装破损', '口味不满意'] },
  6: { reasons: ['不想要了', '菜品选错了', '用餐时间有变', '忘记使用优惠券', '支付遇到问题'] },
  7: { tips: REFUNDED, reasons: ['不想要了', '地址或电话填错了', '等待时间太长', '商家通知无法制作'] },
  // A booked room.
  8: { tips: REFUNDED, reasons: ['行程有变', '日期或房型选错了', '找到更合适的酒店', '入住人信息填错了'] },
  // An order of goods that is not paid yet.
  44: { reasons: ['不想要了', '商品选错了', '地址或电话填错了', '忘记使用优惠券', '支付遇到问题'] },
}

export const reasons = (tp: number) => ({ tips: '', ...(reasonsFor[tp] ?? reasonsFor[1]!) })
