import type { OpeningHours } from '@/contract/goods'
import { readList } from '../json'

const WORKDAYS = ['周一', '周二', '周三', '周四', '周五']
const WEEKEND = ['周六', '周日']

export function daysText(days: string[]) {
  const are = (group: string[]) => days.length === group.length && group.every((day) => days.includes(day))
  if (are([...WORKDAYS, ...WEEKEND])) return '全天'
  if (are(WORKDAYS)) return '工作日'
  return are(WEEKEND) ? '双休日' : days.join('、')
}

/** A store's hours as texts, one for each rule. */
export function openingHours(workInfo: OpeningHours[] | string | undefined): string[] {
  return readList<OpeningHours>(workInfo)
    .filter((entry) => Array.isArray(entry?.weeks))
    .map(({ weeks, startTime, endTime }) => `${daysText(weeks)}  ${startTime} - ${endTime}`)
}
