/**
 * Chooses the texts and the button for the user's real-name verification from two optional fields
 * of the user. `verificationOf` returns one of four constants, which all callers share, so a
 * change to a returned object would show up everywhere.
 */
interface Verified {
  id_card_count?: number
  real_authentication_status?: number
}

/** Texts about the user's real-name verification. `canStart`: whether the button starts a new one. */
interface Verification {
  icon: string
  tone: 'quiet' | 'waits' | 'good' | 'bad'
  text: string
  button: string
  canStart: boolean
}

const none: Verification = {
  icon: 'face-id',
  tone: 'quiet',
  text: '您还未通过实名认证，请先完成认证',
  button: '立即申请',
  canStart: true,
}
const waiting: Verification = {
  icon: 'hourglass-high',
  tone: 'waits',
  text: '实名认证审核中，请耐心等待',
  button: '返回',
  canStart: false,
}
const done: Verification = {
  icon: 'check',
  tone: 'good',
  text: '您已完成实名认证，无需再次提交',
  button: '返回',
  canStart: false,
}
const refused: Verification = {
  icon: 'x',
  tone: 'bad',
  text: '实名认证失败，请重新提交',
  button: '再次提交',
  canStart: true,
}

export function verificationOf({ id_card_count = 0, real_authentication_status: status = 0 }: Verified) {
  if (status === 1) return done
  if (status === -1) return refused
  // A decided status has already won over the count. With status 0, a count of 1 means waiting and
  // a count of 0 means no application yet.
  return id_card_count > 0 ? waiting : none
}
