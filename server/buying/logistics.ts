import { timeToDate } from '../../src/domain/time'

export const couriers = [
  { logi_code: 'shunfeng', logi_name: '顺丰速运' },
  { logi_code: 'jd', logi_name: '京东快递' },
  { logi_code: 'zhongtong', logi_name: '中通快递' },
  { logi_code: 'yuantong', logi_name: '圆通速递' },
  { logi_code: 'yunda', logi_name: '韵达快递' },
  { logi_code: 'ems', logi_name: 'EMS' },
]

export const courierName = (code: string) => couriers.find((one) => one.logi_code === code)?.logi_name ?? ''

const HOUR = 3600

/** What a parcel goes through, and how many hours after it was handed over. */
const road: [hours: number, text: (from: string, to: string) => string][] = [
  [0, (from) => `【${from}】快件已揽收`],
  [3, (from) => `【${from}】快件离开营业点，已发往转运中心`],
  [14, (from) => `【${from}】快件到达转运中心`],
  [22, (_from, to) => `快件已发往【${to}】`],
  [40, (_from, to) => `【${to}】快件到达营业点，正在安排派送`],
  [43, (_from, to) => `【${to}】派件中，请保持电话畅通`],
  [47, () => '快件已签收，感谢使用，期待再次为您服务'],
]

/** The way of a parcel so far, the latest event first. */
export function track(handedOver: number, from: string, to: string, now: number) {
  return road
    .map(([hours, text]) => ({ at: handedOver + hours * HOUR, context: text(from, to) }))
    .filter(({ at }) => at <= now)
    .map(({ at, context }) => ({ context, ftime: timeToDate(at) }))
    .reverse()
}
