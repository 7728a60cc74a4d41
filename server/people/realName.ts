import { randomUUID } from 'node:crypto'
import { refuse, type Handlers } from '../call'
import { store, type User } from '../store'

/** Seconds until a passed face check verifies the user. */
const REVIEW_TIME = 3

export function realNameFields({ isVerified, faceCheck }: User, now: number) {
  const hasCard = isVerified || Boolean(faceCheck?.isPassed)
  const isDone = isVerified || (hasCard && now >= faceCheck!.at + REVIEW_TIME)
  return {
    real_authentication_status: isDone ? 1 : faceCheck && !faceCheck.isPassed ? -1 : 0,
    id_card: hasCard ? '******************' : '',
    id_card_count: hasCard ? 1 : 0,
  }
}

export const hasRealName = (user: User, now: number) =>
  realNameFields(user, now).real_authentication_status === 1

export const realNameMethods: Handlers = {
  'user.get_face_id': (_fields, call) => {
    const user = call.requireUser()
    if (realNameFields(user, call.now).id_card) refuse('您已提交过实名认证')
    const id = randomUUID()
    store.faceChecks.set(id, { userId: user.id })
    return id
  },
  // The app sends this after the face check. The result comes from the face service, which a setting simulates.
  'user.get_face_result': ({ certify_id }, call) => {
    const user = call.requireUser()
    const check = store.faceChecks.get(String(certify_id))
    if (check?.userId !== user.id) return refuse('认证已失效，请重新提交')
    if (!check.isSeen && !realNameFields(user, call.now).id_card)
      user.faceCheck = { at: call.now, isPassed: store.settings.facesFit }
    check.isSeen = true
    return { passed: hasRealName(user, call.now) ? 'T' : 'F' }
  },
}
