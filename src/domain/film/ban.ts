import type { Notice } from '@/contract/notices'
import type { UserInfo } from '@/contract/user'
import { dateStrToTimestamp } from '../time'

const NO_END = '0000-00-00 00:00:00'

/**
 * Notice that explains why the user may not publish; null if they may. The end of a ban takes precedence over its
 * status.
 */
export function publishingBan(user: UserInfo, now: number): Notice | null {
  const { video_unban_time: end = '' } = user
  const endsAt = end && end !== NO_END ? dateStrToTimestamp(end) : NaN
  if (isNaN(endsAt) ? user.video_ban_status !== 1 : now >= endsAt) return null
  return banNotice(user)
}

export function banNotice(user: Partial<UserInfo>): Notice {
  const { video_unban_time: end = '', video_ban_time: begun = '', video_ban_days: days = -1 } = user
  const length = days === -1 ? '永久封禁' : `${days}天,将于${end}解除`
  return {
    id: 0,
    code: 'video_ban',
    title: '账号封禁',
    content: `您于${begun}被管理员封禁,封禁时间:${length}`,
    ctime: begun,
    jump_url: '',
    params: JSON.stringify({ video_ban: user.video_ban_reason ?? '' }),
  }
}
