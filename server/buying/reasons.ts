import { Reasons } from '../../src/contract/codes'

/** Reason for an exchange that brings another SKU. */
export const UNSUITABLE = '规格不合适'
/** Reasons for a refund on which the decision of the shop depends. */
export const UNWANTED = '多拍、错拍、不想要'
export const NOT_RECEIVED = '未收到货'

const REFUND_NOTE = '取消后，款项将在1至3个工作日内原路退回。'

const reasonsFor: Record<number, { tips?: string; reasons: string[] } | undefined> = {
  [Reasons.refund]: {
    reasons: [UNWANTED, NOT_RECEIVED, '商品与描述不符', '商品有瑕疵', '运输中损坏'],
  },
  [Reasons.returnGoods]: {
    reasons: ['七天无理由退货', '商品与描述不符', '商品有瑕疵', '运输中损坏', '发错商品'],
  },
  [Reasons.exchange]: {
    tips: `选择“${UNSUITABLE}”时，请在问题描述中写明想换的颜色、尺寸等。`,
    reasons: [UNSUITABLE, '商品有瑕疵', '运输中损坏', '发错商品'],
  },
  [Reasons.cancel]: {
    tips: REFUND_NOTE,
    reasons: ['不想要了', '商品选错了', '地址或电话填错了', '迟迟没有发货'],
  },
  [Reasons.dish]: {
    reasons: ['餐品漏送、少送', '餐品与描述不符', '餐品变质或有异物', '包装破损', '口味不满意'],
  },
  [Reasons.unpaidMeal]: {
    reasons: ['不想要了', '菜品选错了', '用餐时间有变', '忘记使用优惠券', '支付遇到问题'],
  },
  [Reasons.paidMeal]: {
    tips: REFUND_NOTE,
    reasons: ['不想要了', '地址或电话填错了', '等待时间太长', '商家通知无法制作'],
  },
  [Reasons.booking]: {
    tips: REFUND_NOTE,
    reasons: ['行程有变', '日期或房型选错了', '找到更合适的酒店', '入住人信息填错了'],
  },
  [Reasons.unpaid]: {
    reasons: ['不想要了', '商品选错了', '地址或电话填错了', '忘记使用优惠券', '支付遇到问题'],
  },
}

export const reasons = (tp: number) => ({ tips: '', ...(reasonsFor[tp] ?? reasonsFor[Reasons.refund]!) })
