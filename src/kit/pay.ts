import { openScreen } from './ui'

/** Payment data, with the name of the payment service ("wxpay", "alipay" …). */
export interface PayRequest {
  provider: string
  /** The order for the payment service, as a record or as text. */
  orderInfo?: unknown
  [field: string]: unknown
}

const loadSheet = () => import('./PaySheet.vue')

/**
 * Loads the sheet when a checkout opens. Once the order is placed, a new release or a lost network must not prevent the
 * payment.
 */
export const preparePayment = () => void loadSheet().catch(() => {})

/** Whether the phone knows of a payment. `returned`: the server has refused it, and returns the money. */
export type PayResult = boolean | 'returned'

/** Opens the phone's payment service. In a browser, a sheet simulates it. */
export async function pay(request: PayRequest): Promise<PayResult> {
  return (await openScreen<PayResult>(loadSheet, { request })) ?? false
}
