import { askPhone } from './ui'

/** What the server gives for a payment, with the payment service that shall take it ("wxpay", "alipay" …). */
export interface PayRequest {
  provider: string
  [field: string]: unknown
}

/** Hands a payment to the phone's payment service. False: not paid, for whatever reason. */
export async function pay(request: PayRequest): Promise<boolean> {
  return (await askPhone('支付', request, { 确认支付: true, 取消支付: false })) ?? false
}
