import type { UserInfo } from '../../src/contract/user'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Call } from '../call'
import type { User } from '../store'
import { DAY } from '../time'

const NO_END = '0000-00-00 00:00:00'

const endOfBan = ({ at, days }: NonNullable<User['ban']>) => (days < 0 ? Infinity : at + days * DAY)

const currentBan = ({ ban }: User, now: number) => (ban && now < endOfBan(ban) ? ban : undefined)

/** Fields that show a ban to the user, and to visitors of their page. */
export function banFields(user: User, now: number) {
  const ban = currentBan(user, now)
  const end = ban ? endOfBan(ban) : Infinity
  return {
    video_ban_status: ban ? (1 as const) : (0 as const),
    video_ban_time: ban ? timeToDate(ban.at) : NO_END,
    video_ban_days: ban?.days ?? 0,
    video_unban_time: isFinite(end) ? timeToDate(end) : NO_END,
    video_ban_reason: ban?.reason ?? '',
  } satisfies Partial<UserInfo>
}

/** The signed-in user; refuses one who is banned from publishing. */
export function requireAuthor({ requireUser, now }: Call): User {
  const user = requireUser()
  return currentBan(user, now) ? refuse('账号封禁中，暂不支持发布作品') : user
}
