import { NoticeGroup } from '../../src/contract/codes'
import { toYuan } from '../../src/domain/money'
import { timeToDate } from '../../src/domain/time'
import type { UserInfo } from '../../src/contract/user'
import { banFields } from '../contents/bans'
import { copiesOf, isUsable } from '../buying/coupons'
import { refuse, type Handlers } from '../call'
import { afterPayment } from '../seed/afterPayment'
import { day } from '../seed/time'
import { unclaimedPrizes } from '../prizes/prizes'
import { store, type User } from '../store'
import { followed, followers } from './marks'
import { notify } from './notices'
import { promoterOf } from './promotion'
import { realName } from './realName'

const SIGN_POINTS = 5

function userRecord(user: User, now: number): UserInfo {
  const isBound = (service: string) =>
    [...store.identities.values()].some(({ key, userId }) => userId === user.id && key.startsWith(service))
  const works = [...store.contents.values()].filter(({ userId }) => userId === user.id)
  return {
    id: user.id,
    mobile: user.mobile,
    nickname: user.nickname,
    avatar: user.avatar,
    sex: user.sex,
    birthday: user.birthday,
    password: Boolean(user.password),
    is_push: user.isPush ? 1 : 0,
    ...promoterOf(user),
    point: user.points,
    is_wx_bind: isBound('weixin:') ? 1 : 0,
    is_apple_bind: isBound('apple:') ? 1 : 0,
    coupon_num: copiesOf(user.id).filter((held) => isUsable(held, now)).length,
    red_packet_amt: toYuan(user.redPacket),
    // It can only be spent in the app.
    red_packet_all_amt: 0,
    prize_num: unclaimedPrizes(user),
    fans: user.fans + followers(user),
    concerned: user.followed + followed(user),
    works: works.length,
    works_likes: works.reduce((sum, { likes }) => sum + likes, 0),
    verify_user: Boolean(user.isClerk),
    ...realName(user, now),
    live_room_id: user.liveRoomId ?? 0,
    ...banFields(user, now),
    ctime: user.createdAt ?? 0,
    adolescent_pass: user.youth ? 1 : 0,
  }
}

/** Whether the user signed in for points today, and the days in a row up to yesterday or today. */
export function signInOf(user: User | null, now: number) {
  const last = store.signIns.get(user?.id ?? 0)
  const today = last?.day === timeToDate(now, true)
  const isUnbroken = today || last?.day === timeToDate(day(now, -1), true)
  return { today, days: isUnbroken ? last!.days : 0 }
}

export const account: Handlers = {
  'user.info': (_fields, call) => userRecord(call.member(), call.now),
  'user.red_point'(_fields, { member }) {
    const { id } = member()
    const unread = store.chatLines.filter(
      (line) => line.userId === id && line.from === 'service' && !line.isRead,
    )
    return { count: unread.length }
  },
  'user.shareurl'(_fields, call) {
    const { inviteCode } = call.member()
    return `${call.origin}/#/pages/tab/tab?invitecode=${inviteCode}`
  },
  'user.getafterpaymentsetting': () => afterPayment(store.settings.popup ? 1 : 0),

  'v2point.sign'(_fields, call) {
    const user = call.member()
    const { today, days } = signInOf(user, call.now)
    if (today) refuse('今天已经签到过了')
    store.signIns.set(user.id, { day: timeToDate(call.now, true), days: days + 1 })
    user.points += SIGN_POINTS
    notify(user.id, {
      group: NoticeGroup.points,
      code: 'point',
      title: '积分到账',
      content: `签到获得 ${SIGN_POINTS} 积分`,
      at: call.now,
      jump: '',
    })
    return SIGN_POINTS
  },
}
