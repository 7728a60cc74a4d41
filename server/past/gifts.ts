/*
 * Builds a history of gifts between users 15 and 16. Each plan is bought by its sender through
 * `buy`, then cancelled or accepted by the other friend where the plan says so, and last brought
 * up to `now`, so its status follows from the order rules. After the gifts, the first friend gets
 * prizes, partly through `givePrize` and partly as records pushed straight into
 * `store.livePrizes`.
 */
import { OrderType } from '../../src/contract/codes'
import { timeToDate } from '../../src/domain/time'
import { advanceOrders } from '../buying/dueChanges'
import { postalAddress } from '../buying/addresses'
import { receiveGift } from '../buying/kinds/gift'
import { closePart } from '../buying/orders'
import { givePrize } from '../prizes/prizes'
import { findUser, store } from '../store'
import { buy } from './orders'
import { STREAM_HOUR, day, daysAgo } from '../time'

const FIRST_FRIEND = 15
const SECOND_FRIEND = 16
const HOUR_IN_DAYS = 1 / 24

interface Plan {
  days: number
  sku: number
  nums?: number
  from: number
  memo: string
  /** How many days ago the friend accepted the gift. */
  acceptedAgo?: number
  /**
   * Set on a gift that its sender closes ten minutes after buying it.
   */
  isCancelled?: true
}

const plans: Plan[] = [
  { days: 40, sku: 210101, from: SECOND_FRIEND, memo: '床头放一盏，夜里醒来就不怕黑了。', acceptedAgo: 39 },
  { days: 30, sku: 110501, from: FIRST_FRIEND, memo: '月饼趁新鲜，记得分我半个。', isCancelled: true },
  { days: 12, sku: 252301, nums: 2, from: FIRST_FRIEND, memo: '给自己做一个安静的晚上。' },
  { days: 4, sku: 140101, from: FIRST_FRIEND, memo: '降温了，围上它再出门。', acceptedAgo: 3 },
  { days: 3, sku: 120401, nums: 2, from: SECOND_FRIEND, memo: '答应你的那套书，到了。', acceptedAgo: 2 },
  {
    days: 5 * HOUR_IN_DAYS,
    sku: 100101,
    from: SECOND_FRIEND,
    memo: '再忙也记得坐下来，好好喝一杯热茶。',
    acceptedAgo: 0,
  },
  {
    days: 2 * HOUR_IN_DAYS,
    sku: 220801,
    from: FIRST_FRIEND,
    memo: '谢谢你上周陪我看展，一点心意，请一定收下。',
  },
]

/**
 * Base of both live prizes. The first record replaces `state`, `award` and `award_type`; the
 * second keeps these values.
 */
const LIVE_PRIZE = {
  userId: FIRST_FRIEND,
  title: '听山窑 开窑直播',
  name: '听山窑',
  state: 0,
  address: '',
  award: '',
  award_type: 1,
}

const userOf = (id: number) => findUser(id)!
const addressOf = (id: number) => store.addresses.find(({ userId }) => userId === id)!

/** Seeds gifts between two friends, and prizes of the first one. */
export function seedGifts(now: number) {
  for (const { days, sku, nums = 1, from, memo, acceptedAgo, isCancelled } of plans) {
    const at = daysAgo(now, days)
    // Without the cast, the nested literal would be inferred as `number[][]`, which does not fit
    // the pairs that `buy` takes.
    const gift = { goods: [[sku, nums]] as [number, number][], type: OrderType.gift, memo, isPaid: true }
    const order = buy(gift, userOf(from), at)
    const other = from === FIRST_FRIEND ? SECOND_FRIEND : FIRST_FRIEND
    if (isCancelled) closePart(order, order.parts[0]!, at + 600)
    // Compared with `undefined` because 0 is a real value: the tea gift bought five hours ago is
    // accepted at `now`. Acceptance has to come before `advanceOrders(now)`, since a gift that is
    // left unaccepted for long gets closed there, like the one from 12 days ago.
    if (acceptedAgo !== undefined)
      receiveGift(order, userOf(other), addressOf(other), daysAgo(now, acceptedAgo))
    advanceOrders(now)
  }
  seedPrizes(now)
}

function seedPrizes(now: number) {
  const winner = userOf(FIRST_FRIEND)
  const goods = (id: number) => ({ goods: store.goods.get(id)! })
  // The address is set on the record that `givePrize` returns, dated a day after the prize. The
  // other two prizes stay without one.
  givePrize(winner, goods(1609), daysAgo(now, 9)).address = {
    ...postalAddress(addressOf(FIRST_FRIEND)),
    at: daysAgo(now, 8),
  }
  givePrize(winner, { coupon: store.coupons.get(2)! }, daysAgo(now, 2))
  givePrize(winner, goods(1204), daysAgo(now, 1))
  store.livePrizes.push(
    {
      ...LIVE_PRIZE,
      id: 1,
      draw_id: 2026031,
      publish_time: timeToDate(day(now, -20, STREAM_HOUR + 1)),
      state: 1,
      award: '卡号：LH58201934407126\n密码：58201934',
      award_type: 2,
    },
    { ...LIVE_PRIZE, id: 2, draw_id: 2026044, publish_time: timeToDate(day(now, -1, STREAM_HOUR + 1)) },
  )
}
