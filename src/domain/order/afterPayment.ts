import type { AfterPaySetting } from '@/contract/payments'

/** A picture over the result of a payment. It can open a page of the app or of the mini program. */
export interface AfterPayPopup {
  img: string
  page?: string
  program?: string
  /** Label for screen readers, also for the report of a tap. */
  name: string
  /** For the report of a tap. */
  keyword: string
}

/** Storage keys that limit a popup to once a day, per phone or per user. */
export type SeenOnPhone = `food_pop_${string}`
export type SeenByUser = `_is_first_order_${number | string}`
type SeenPopup = SeenOnPhone | SeenByUser

interface Payment {
  /** "food", "hotel" or empty. */
  from: string
  merchantId: string
  userId: number | string
  /** Date such as "2024-3-7". */
  today: string
  readSaved(key: SeenPopup): unknown
}

interface Decision {
  popup: AfterPayPopup | null
  remember?: { key: SeenPopup; value: string | number }
}

const EVERY_TIME = 2
const ONCE_A_DAY = 1

const miniProgramPath = (path: string) => `/pages/tab/tab?jump_page_path=${encodeURIComponent(path)}`

/** Popup after a successful payment. An advert of the shop takes precedence over the popups of the platform. */
export function afterPayment(setting: AfterPaySetting, payment: Payment): Decision {
  const [advert] = setting.merchant_pay_advert ?? []
  if (advert && Number(payment.merchantId) > 0) return { popup: merchantAdvert(advert) }
  return payment.from === 'food' ? foodPopup(setting, payment) : landingPopup(setting, payment)
}

function merchantAdvert({
  img_url,
  jump_type,
  jump_target,
  name,
}: NonNullable<AfterPaySetting['merchant_pay_advert']>[0]) {
  const keyword = miniProgramPath(jump_target)
  return {
    img: img_url,
    ...(Number(jump_type) === 2 && { page: jump_target }),
    ...(Number(jump_type) === 3 && { program: keyword }),
    name,
    keyword,
  }
}

function isDue(rate: number, savedValue: unknown, value: unknown) {
  return Number(rate) === EVERY_TIME || (Number(rate) === ONCE_A_DAY && savedValue !== value)
}

function foodPopup({ food_pop }: AfterPaySetting, { today, readSaved }: Payment): Decision {
  if (!food_pop || Number(food_pop.toast_status) !== 1) return { popup: null }
  const { img, jump_target, jump_target_url: target, toast_rate } = food_pop
  const remember = { key: `food_pop_${today}` as const, value: 1 }
  if (!isDue(toast_rate, Number(readSaved(remember.key)), 1)) return { popup: null, remember }
  const way = Number(jump_target) === 0 ? { page: target } : { program: miniProgramPath(target) }
  return { popup: { img, ...way, name: '餐饮订单导流', keyword: target }, remember }
}

function landingPopup(setting: AfterPaySetting, { userId, today, readSaved }: Payment): Decision {
  const landing = setting.landing_page?.find(({ id }) => Number(id) === Number(setting.landing_page_id))
  if (!landing || Number(setting.toast_status) !== 1) return { popup: null }
  const remember = { key: `_is_first_order_${userId}` as const, value: today }
  if (!isDue(setting.toast_rate, readSaved(remember.key), today)) return { popup: null, remember }
  const { img, page_name: name } = landing
  const program = `/pages/home/picture?imageUrl=${encodeURIComponent(img)}&title=${encodeURIComponent(name)}`
  return { popup: { img: setting.img, program, name, keyword: program }, remember }
}
