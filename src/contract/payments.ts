import { get } from './method'

export interface PaymentMethod {
  /** "wechatpay", "alipay" … */
  code: string
  name: string
  /** 1: available. */
  status: number
  /** 1: paid online. */
  is_online: number
}

export interface PayRequest {
  /** Id of the order. */
  ids: string
  payment_code: string
  payment_type: 1
  params?: { trade_type: string; openid?: string }
}

/** Payment details of the trial backend. Other servers can send other details. */
export interface PaymentInfo {
  trade_no: string
  subject: string
  /** Yuan. */
  total_amount: string
  notify_url: string
}

/** Fields of the reply to `user.pay` beside the payment details. */
export interface PaymentStart {
  /** Id of the team that the order starts. */
  group_buy_list_id?: number
  /** If set, the order cannot be paid. 10069: the room of a booking is no longer available. */
  code?: number | string
}

/** A page of the mini program that shows one picture. */
export interface LandingPage {
  id: number
  img: string
  page_name: string
}

/** Popups after a payment. The tab 我的 also links to the first two landing pages. */
export interface AfterPaySetting {
  /** 1: the popup is on. */
  toast_status: number
  /** 1 at most once a day, 2 every time. */
  toast_rate: number
  img: string
  landing_page?: LandingPage[]
  landing_page_id: number
  /** `jump_type`: 2 a page of the app, 3 a page of the mini program. */
  merchant_pay_advert?: { img_url: string; jump_type: number; jump_target: string; name: string }[]
  food_pop?: {
    toast_status: number
    toast_rate: number
    img: string
    /** 0: `jump_target_url` is a page of the app. Otherwise it is one of the mini program. */
    jump_target: number | string
    jump_target_url: string
  }
}

export const payments = {
  'payments.getlist': get<object, PaymentMethod[]>(),
}
