import { choices, isComplete, MOST_ADVICE } from '../../src/domain/questionnaire'
import type { Answers } from '../../src/contract/questionnaire'
import { text } from '../buying/input'
import { giveCoupon } from '../buying/coupons'
import { refuse, Reply, type Handlers } from '../call'
import { day } from '../seed/time'
import { seededAt, store } from '../store'

const TEA_STICKS = 1190
const VOUCHER = 64
/** Days from the one on which the backend started. */
const [FROM, UNTIL] = [-5, 20]

function hasBought(userId: number) {
  return store.orders.some(
    (order) =>
      order.userId === userId &&
      order.paidAt > 0 &&
      order.parts.some(({ lines }) => lines.some(({ goodsId }) => goodsId === TEA_STICKS)),
  )
}

const opening = () => ({ activity_start_at: day(seededAt, FROM), activity_end_at: day(seededAt, UNTIL) })

export const questionnaireMethods: Handlers = {
  'questionnaire.minglan_has_buy': (_fields, call) => ({
    ...opening(),
    has_buy: Number(hasBought(call.member().id)),
    goods_id: TEA_STICKS,
  }),

  'questionnaire.minglan_add'(fields, call) {
    const { id: userId } = call.member()
    const { activity_start_at, activity_end_at } = opening()
    if (call.now < activity_start_at || call.now >= activity_end_at) refuse('活动已结束')
    if (!hasBought(userId)) refuse('购买后才能参与问卷')
    const chosen = Object.keys(choices).map((key) => [key, Number(fields[key as keyof Answers])])
    const advice = text(fields.advice, MOST_ADVICE)
    const answers = { ...Object.fromEntries(chosen), advice } as Answers
    if (!isComplete(answers)) refuse('您还有题目未完成！')

    const before = store.questionnaires.find((one) => one.userId === userId)
    // The same answers again come from somebody who has not heard of his voucher.
    const isNews = !before || JSON.stringify(before.answers) === JSON.stringify(answers)
    if (!before) {
      giveCoupon(userId, store.coupons.get(VOUCHER)!, call.now)
      store.questionnaires.push({ userId, answers })
    }
    return new Reply(null, { is_jump: !isNews })
  },
}
