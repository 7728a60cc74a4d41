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

/**
 * Opens the phone's payment service. Resolves to whether the phone knows of a payment. In a browser, a sheet simulates
 * the service.
 */
export async function pay(request: PayRequest): Promise<boolean> {
  return (await openScreen<boolean>(loadSheet, { request })) ?? false
}
