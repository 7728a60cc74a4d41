import type { OpeningHours } from '@/contract/goods'
import type { FoodStore } from '@/contract/v2foods'
import { daysText } from '../goods/openingHours'
import { readList } from '../json'
import { minutesOf } from './clock'

const DAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']
const MONDAY_FIRST = [...DAYS.slice(1), DAYS[0]!]

/** Opening hours without a break. Rules that overlap or touch are merged. */
interface Span extends OpeningHours {
  week: string
  s_no: number
  e_no: number
}

interface Day {
  week?: string
  list: Span[]
}

export interface Opening {
  /** `state`: 1 for open. */
  todayObj: Day & { state: 0 | 1; stateStr: string }
  /** The next day with opening hours, at most six days ahead. */
  nextDayObj: Day
  /** When the restaurant opens next, at most six days ahead. */
  nextTradeObj: Day
  /** All opening hours, one line for each rule. */
  _weeksStr: string
}

const isRule = (rule: OpeningHours | null) =>
  Array.isArray(rule?.weeks) && minutesOf(rule.startTime) >= 0 && minutesOf(rule.endTime) >= 0

function dayOf(rules: OpeningHours[], weekday: number): Day {
  const week = DAYS[weekday % DAYS.length]!
  const spans = rules
    .filter(({ weeks }) => weeks.includes(week))
    .map((rule) => ({ ...rule, week, s_no: minutesOf(rule.startTime), e_no: minutesOf(rule.endTime) }))
    .sort((one, other) => one.s_no - other.s_no || one.e_no - other.e_no)
  const list: Span[] = []
  for (const span of spans) {
    const last = list.at(-1)
    if (!last || last.e_no < span.s_no) list.push(span)
    else if (last.e_no < span.e_no) Object.assign(last, { endTime: span.endTime, e_no: span.e_no })
  }
  return list.length ? { week, list } : { list }
}

/** Null if the restaurant has no valid opening hours. `now`: server time in Unix seconds. */
export function openingOf({ work_info }: Pick<FoodStore, 'work_info'>, now: number): Opening | null {
  const rules = readList<OpeningHours>(work_info)
    .filter(isRule)
    .map((rule) => ({ ...rule, weeks: MONDAY_FIRST.filter((day) => rule.weeks.includes(day)) }))
  if (!rules.length) return null
  const date = new Date(now * 1000)
  const minute = date.getHours() * 60 + date.getMinutes()
  const today = dayOf(rules, date.getDay())
  const isOpen = today.list.some(({ s_no, e_no }) => s_no <= minute && minute <= e_no)
  const later = today.list.filter(({ s_no }) => minute < s_no)
  const following = DAYS.slice(1).map((_, ahead) => dayOf(rules, date.getDay() + ahead + 1))
  const nextDay = following.find(({ list }) => list.length) ?? { list: [] }
  return {
    todayObj: { ...today, state: isOpen ? 1 : 0, stateStr: isOpen ? '营业中' : '休息中' },
    nextDayObj: nextDay,
    nextTradeObj: later.length ? { week: today.week, list: later } : nextDay,
    _weeksStr: rules
      .map(({ weeks, startTime, endTime }) => `${daysText(weeks)}  ${startTime}-${endTime}`)
      .join('\n'),
  }
}

/** Adds the parsed opening hours to a restaurant. */
export const work_info = <Store extends FoodStore>(store: Store, now: number): Store & Partial<Opening> => ({
  ...store,
  ...openingOf(store, now),
})
