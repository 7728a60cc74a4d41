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

export interface PayRequest {
  /** The order. */
  ids: string
  payment_code: string
  payment_type: 1
  params?: { trade_type: string; openid?: string }
}

/** What our own backend hands to a payment service. Others have records and texts of their own, which only it can read. */
export interface PaymentInfo {
  trade_no: string
  subject: string
  /** Yuan. */
  total_amount: string
  notify_url: string
}

/** Beside the payment information. */
export interface PaymentStart {
  /** The team that the order opens. */
  group_buy_list_id?: number
  /** Why there is nothing to pay: 10069, a booking that can no longer be held. */
  code?: number | string
}

/** A picture of the mini program. */
export interface LandingPage {
  id: number
  img: string
  page_name: string
}

/** What comes up after a payment. The personal centre leads to its landing pages, too. */
export interface AfterPaySetting {
  /** 1: the popup is on. */
  toast_status: number
  /** 1 once a day, 2 each time. */
  toast_rate: number
  img: string
  landing_page?: LandingPage[]
  landing_page_id: number
  /** `jump_type`: 2 a page of the app, 3 of the mini program. */
  merchant_pay_advert?: { img_url: string; jump_type: number; jump_target: string; name: string }[]
  food_pop?: {
    toast_status: number
    toast_rate: number
    img: string
    jump_target: number | string
    jump_target_url: string
  }
}

/** The payment methods offered. */
export const payments = {
  'payments.getlist': get<object, PaymentMethod[]>(),
}
