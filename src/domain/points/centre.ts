import type { PointCentre, PointNotice, PointTask } from '@/contract/v2point'

const DAYS = [1, 2, 3, 4, 5, 6, 7]

export interface Centre {
  point: number
  /** Number of consecutive days with a check-in. */
  days: number
  isAlertOn: boolean
  isSigned: boolean
  /** Points for each of the first seven consecutive days. */
  rewards: number[]
  signedDays: string[]
  tasks: PointTask[]
  ranges: { range: number; name: string }[]
  expiring?: { total: number; day: string }
  notice?: PointNotice
}

const EMPTY: Centre = {
  point: 0,
  days: 0,
  isAlertOn: false,
  isSigned: false,
  rewards: DAYS.map(() => 0),
  signedDays: [],
  tasks: [],
  ranges: [],
}

/** Updates the data from a reply. For most missing fields, it keeps the earlier values. */
export function readCentre(reply: PointCentre, before: Centre | null): Centre {
  const known = before ?? EMPTY
  const { user_info: user, conti_sign_in, is_sign, sign_info, tasks, range_list, expired } = reply
  const { config, asi = {} } = sign_info?.data ?? {}
  return {
    point: user?.point ?? known.point,
    days: conti_sign_in ? (user?.conti_sign ?? known.days) : 0,
    isAlertOn: user ? user.is_sign_alert === 1 : known.isAlertOn,
    isSigned: is_sign?.data.is_sign ?? known.isSigned,
    rewards: config ? DAYS.map((day) => config[`point${day}`] ?? 0) : known.rewards,
    signedDays: sign_info ? Object.keys(asi).filter((date) => asi[date]) : known.signedDays,
    tasks: tasks?.data ?? known.tasks,
    ranges: range_list ?? known.ranges,
    expiring: expired ? expired[0] : known.expiring,
    notice: reply.alert_message?.data?.last_alert_message ?? known.notice,
  }
}
