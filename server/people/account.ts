/*
 * Answers requests about the user who is signed in. `userRecord` gathers their profile from the
 * user itself and from coupons, commission, prizes, marks, contents and bans, computing the counts
 * anew on each request so that none has to be kept up to date. The link for sharing draws on the
 * same `invitationFields` as the profile, so both show the same codes.
 */
import { sum, toYuan } from '../../src/domain/money'
import type { UserInfo } from '../../src/contract/user'
import { banFields } from '../contents/bans'
import { heldCouponsOf, isUsable } from '../buying/coupons'
import type { Handlers } from '../call'
import { dueCommission } from '../live/settlements'
import { afterPayment } from '../seed/afterPayment'
import { unclaimedPrizes } from '../prizes/prizes'
import { store, type User } from '../store'
import { countFollowed, countFollowers } from './marked'
import { invitationFields } from './promotion'
import { realNameFields } from './realName'

/**
 * `now` decides which coupons are usable and how much commission is due. The password leaves only
 * as a boolean that tells whether one is set, and most other flags as 1 or 0.
 */
function userRecord(user: User, now: number): UserInfo {
  // Identity keys begin with the service. The colon in `weixin:` keeps out a service whose name
  // merely starts with the same letters.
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
    ...invitationFields(user),
    point: user.points,
    is_wx_bind: isBound('weixin:') ? 1 : 0,
    is_apple_bind: isBound('apple:') ? 1 : 0,
    coupon_num: heldCouponsOf(user.id).filter((held) => isUsable(held, now)).length,
    red_packet_amt: toYuan(user.redPacket),
    // Red packets can only be spent in the app.
    red_packet_all_amt: 0,
    commission_amt: toYuan(dueCommission(user, now)),
    prize_num: unclaimedPrizes(user),
    fans: countFollowers(user),
    concerned: countFollowed(user),
    works: works.length,
    works_likes: sum(works.map(({ likes }) => likes)),
    verify_user: Boolean(user.clerkOf?.length),
    ...realNameFields(user, now),
    live_room_id: user.liveRoomId ?? 0,
    ...banFields(user, now),
    ctime: user.createdAt ?? 0,
    adolescent_pass: user.youth ? 1 : 0,
  }
}

export const account: Handlers = {
  'user.info': (_fields, call) => userRecord(call.requireUser(), call.now),
  'user.shareurl'(_fields, call) {
    const { channel_id, invitecode } = invitationFields(call.requireUser())
    return `/h5/?channel_id=${channel_id}&invitecode=${invitecode}`
  },
  'user.getafterpaymentsetting': () => afterPayment(store.settings.popup ? 1 : 0),
}
