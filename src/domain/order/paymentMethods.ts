interface PaymentMethod {
  name: string
  icon: string
  color?: string
}

const weChat: PaymentMethod = { name: '微信支付', icon: 'brand-wechat', color: '#2aae67' }

/** By the code of the server and by that of the phone, which differ for one payment method. */
const paymentMethods: Record<string, PaymentMethod> = {
  wechatpay: weChat,
  wxpay: weChat,
  alipay: { name: '支付宝', icon: 'brand-alipay', color: '#1677ff' },
}

/** The server may offer a method that this app does not know. */
export const paymentMethodOf = (code: string): PaymentMethod =>
  paymentMethods[code] ?? { name: '在线支付', icon: 'wallet' }
