import { get } from './method'

export interface PaymentMethod {
  /** "wechatpay", "alipay" … */
  code: string
  name: string
  /** 1: usable. */
  status: number
  /** 1: paid in the app. */
  is_online: number
}

/** The payment methods offered. */
export const payments = {
  'payments.getlist': get<object, PaymentMethod[]>(),
}
