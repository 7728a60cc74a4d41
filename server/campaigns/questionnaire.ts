import { choices, isComplete, MAX_ADVICE_LENGTH } from '../../src/domain/questionnaire'
import type { Answers } from '../../src/contract/questionnaire'
import { readText } from '../buying/input'
import { giveCoupon } from '../buying/coupons'
import { refuse, Reply, type Handlers } from '../call'
import { store } from '../store'
import { day } from '../time'

const TEA_STICKS = 1190
const VOUCHER = 64
/** First and last day, counted from today, so that the questionnaire is always open. */
const [FROM, UNTIL] = [-5, 20]

function hasBought(userId: number) {
  return store.orders.some(
    (order) =>
      order.userId === userId &&
      order.paidAt > 0 &&
      order.parts.some(({ lines }) => lines.some(({ goodsId }) => goodsId === TEA_STICKS)),
  )
}

const opening = (now: number) => ({ activity_start_at: day(now, FROM), activity_end_at: day(now, UNTIL) })

export const questionnaireMethods: Handlers = {
  'questionnaire.minglan_has_buy': (_fields, call) => ({
    ...opening(call.now),
    has_buy: Number(hasBought(call.requireUser().id)),
    goods_id: TEA_STICKS,
  }),

  'questionnaire.minglan_add'(fields, call) {
    const { id: userId } = call.requireUser()
    if (!hasBought(userId)) refuse('购买后才能参与问卷')
    const chosen = Object.keys(choices).map((key) => [key, Number(fields[key as keyof Answers])])
    const advice = readText(fields.advice, MAX_ADVICE_LENGTH)
    const answers = { ...Object.fromEntries(chosen), advice } as Answers
    if (!isComplete(answers)) refuse('您还有题目未完成！')

    const before = store.questionnaires.find((one) => one.userId === userId)
    // With the same answers, the first reply may have been lost, so the app shows the voucher again.
    const isVoucherShown = !before || JSON.stringify(before.answers) === JSON.stringify(answers)
    if (!before) {
      giveCoupon(userId, store.coupons.get(VOUCHER)!, call.now)
      store.questionnaires.push({ userId, answers })
    }
    return new Reply(null, { is_jump: !isVoucherShown })
  },
}
