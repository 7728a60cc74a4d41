interface PayWay {
  name: string
  icon: string
  color?: string
}

const weChat: PayWay = { name: '微信支付', icon: 'brand-wechat', color: '#2aae67' }

/** By the shop's code of each and by that of the phone, which differ for one of them. */
const payWays: Record<string, PayWay> = {
  wechatpay: weChat,
  wxpay: weChat,
  alipay: { name: '支付宝', icon: 'brand-alipay', color: '#1677ff' },
}

/** What a way to pay looks like. The shop may offer one that the app does not know yet. */
export const payWayOf = (code: string): PayWay => payWays[code] ?? { name: '在线支付', icon: 'wallet' }
