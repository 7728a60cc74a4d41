import type { Lottery } from './lotteries'

const extraDrawRules = ({ forOrders, forSharing }: Lottery) =>
  [
    forOrders && `每支付一笔订单多一次，每天最多${forOrders}次`,
    forSharing && `分享活动多一次，每天最多${forSharing}次`,
  ]
    .filter(Boolean)
    .join('；')

export const rulesOf = (lottery: Lottery) =>
  [
    '一、抽奖次数',
    `每人每天有${lottery.free}次抽奖机会。${extraDrawRules(lottery)}。当天未用完的次数不累计。`,
    '',
    '二、奖品',
    '每次抽奖都有奖品。实物奖品每天数量有限，当天送完后改为优惠券。',
    '',
    '三、领取',
    '抽中实物后，请在中奖记录中填写收货地址，奖品包邮寄出。抽中的优惠券直接放入您的账户，请在有效期内使用。',
    '',
    '四、说明',
    '奖品不可兑换现金，不可转让。以不正当方式参与的，取消其中奖资格。',
  ].join('\n')

export const tips = (lottery: Lottery) =>
  `<p>每天先来抽<b>${lottery.free}次</b>，零点更新。</p><p>点右上角<b>分享</b>，当天再多抽一次。</p><p>每次都有奖，实物奖品每天限量。</p>`
