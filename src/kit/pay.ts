import { openScreen } from './ui'

/** What the server gives for a payment, with the payment service that shall take it ("wxpay", "alipay" …). */
export interface PayRequest {
  provider: string
  /** The server's order text, or the record it stands for. */
  orderInfo?: unknown
  [field: string]: unknown
}

/**
 * Hands a payment to the phone's payment service. False: not paid, for whatever reason. A browser has no such
 * service; a sheet plays its part.
 */
export async function pay(request: PayRequest): Promise<boolean> {
  return (await openScreen<boolean>(() => import('./PaySheet.vue'), { request })) ?? false
}
