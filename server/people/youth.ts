import { timeToDate } from '../../src/domain/time'
import { refuse, type Handlers } from '../call'
import type { User } from '../store'
import { checkGuardian, hashPassword } from './credentials'

const DIGITS = /^\d{4}$/

function minutesToday({ youth }: User, now: number) {
  return youth?.day === timeToDate(now, true) ? youth.minutes : 0
}

export const youth: Handlers = {
  async 'user.adolescent_model'({ op, pass, re_pass }, call) {
    const user = call.requireUser()
    if (Number(op) === 1) {
      if (user.youth) refuse('青少年模式已开启')
      if (!DIGITS.test(pass)) refuse('请输入四位密码')
      if (pass !== re_pass) refuse('密码不一致')
      const password = await hashPassword(pass)
      // Another phone may have started youth mode meanwhile.
      if (user.youth) refuse('青少年模式已开启')
      user.youth = { password, day: '', minutes: 0 }
    } else {
      if (!user.youth) refuse('青少年模式未开启')
      await checkGuardian(user, pass, call)
      user.youth = undefined
    }
  },

  /** With the guardian's password, the user can go on watching: the minutes of today are reset. */
  async 'user.set_screen_time'({ pass }, call) {
    const user = call.requireUser()
    if (!user.youth) refuse('青少年模式未开启')
    await checkGuardian(user, pass, call)
    if (user.youth) user.youth.minutes = 0
  },

  /** Of several phones, the one with the most minutes counts. */
  'user.screen_usage_time'({ minute }, { requireUser, now }) {
    const user = requireUser()
    const minutes = Math.max(minutesToday(user, now), Math.min(Math.trunc(Number(minute)) || 0, 24 * 60))
    if (user.youth) Object.assign(user.youth, { day: timeToDate(now, true), minutes })
    return { screen_usage_time: minutes }
  },
}
