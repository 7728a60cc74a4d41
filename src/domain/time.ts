import { twoDigits } from './number'

/** Texts are in local time, `seconds` and `ms` in Unix time. */

function dateText(date: Date, separator: string) {
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join(separator)
}

function clockText(date: Date) {
  return [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':')
}

export function timeToDate(seconds: number, dateOnly = false, separator = '-') {
  const date = new Date(seconds * 1000)
  return dateText(date, separator) + (dateOnly ? '' : ` ${clockText(date)}`)
}

export const timeTextOrEmpty = (seconds?: number) => (seconds ? timeToDate(seconds) : '')

export const withDots = (text: string) => text.replaceAll('-', '.')

type DateFormat = 'yyyy-mm-dd' | 'm月d日 hh:mm' | 'y年m月d日' | 'y年m月dd日 hh:mm'

export function timestampToDatetime(ms: number, format?: DateFormat) {
  const date = new Date(ms)
  const month = date.getMonth() + 1
  const day = date.getDate()
  if (format === 'yyyy-mm-dd') return dateText(date, '-')
  if (format === 'm月d日 hh:mm') return `${month}月${day}日 ${clockText(date).slice(0, 5)}`
  if (format === 'y年m月dd日 hh:mm')
    return `${date.getFullYear()}年${month}月${twoDigits(day)}日 ${clockText(date).slice(0, 5)}`
  if (format === 'y年m月d日') return `${date.getFullYear()}年${month}月${day}日`
  return `${dateText(date, '-')} ${clockText(date)}`
}

/** Parses "YYYY-MM-DD", with or without a time, as local time. `Date` would read a date without a time as UTC. */
export function dateStrToTimestamp(text: string) {
  const [year = NaN, month = NaN, day = NaN, hour = 0, minute = 0, second = 0] = text
    .split(/[- :]/)
    .map(Number)
  return new Date(year, month - 1, day, hour, minute, second).getTime()
}
