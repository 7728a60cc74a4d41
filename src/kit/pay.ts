import { openScreen } from './ui'

/** What the server gives for a payment, with the payment service that shall take it ("wxpay", "alipay" …). */
export interface PayRequest {
  provider: string
  /** The server's order text, or the record it stands for. */
  orderInfo?: unknown
  [field: string]: unknown
}

const sheet = () => import('./PaySheet.vue')

/** For a checkout that opens: no release and no lost network shall come between its order and the payment. */
export const preparePayment = () => void sheet().catch(() => {})

/**
 * Hands a payment to the phone's payment service. False: not paid, for whatever reason. A browser has no such
 * service; a sheet plays its part.
 */
export async function pay(request: PayRequest): Promise<boolean> {
  return (await openScreen<boolean>(sheet, { request })) ?? false
}
