/*
 * Turns purchase plans into orders by sending them through the same steps as a real purchase.
 * `buy` builds the request, submits it and pays if asked; other seeds use it too. `seedOrders`
 * then moves each order of the first user through time: the first minute, the action in `then`,
 * the changes due up to `now`, and last a claim or evaluations. Times are in seconds and have to
 * move forward in that order, because the calls all work on the shared store.
 */
import type { Numbered, OrderRequest } from '../../src/contract/v2order'
import { OrderStatus, OrderType } from '../../src/contract/codes'
import { advanceOrders } from '../buying/dueChanges'
import { collect } from '../buying/codes'
import { readEvaluations } from '../buying/comments'
import { cancelOrder, changeStatus } from '../buying/orders'
import { completePayment, startPayment } from '../buying/payments'
import { submitOrder } from '../buying/purchase'
import { UNWANTED } from '../buying/reasons'
import type { Order } from '../buying/records'
import { goodsOf } from '../buying/terms'
import { stillLife } from '../pictures/addresses'
import { store, type Comment, type User } from '../store'
import { DAY, HOUR, MINUTE } from '../time'
import { seedCancellation, seedClaim, type ClaimPlan } from './claims'

const CLERK = 21

const photo = (scene: string) => stillLife(`${scene}.600x600`)

interface PurchasePlan {
  goods: [skuId: number, nums: number][]
  isPaid?: boolean
  type?: number
  storeId?: number
  memo?: string
  /** Id of the address, if it is not the first one. */
  addressId?: number
  /** Place where the goods were bought, such as a live room. */
  source?: Pick<OrderRequest, 'source_type' | 'source_type_id'>
}

interface Plan extends PurchasePlan {
  /** How many seconds ago the order was placed. */
  ago: number
  /**
   * Runs when the order is a minute old, before the changes up to `now`, so it can still act on an
   * order that has not been shipped.
   */
  then?: (order: Order, now: number) => void
  /** Evaluation of each line, with the answer of the shop. */
  evaluations?: Pick<Comment, 'score' | 'content' | 'images' | 'answer'>[]
  /**
   * `seedClaim` takes `nums` as 1 when it is left out, so the claim on two pieces of 220501 covers
   * one of them.
   */
  claim?: ClaimPlan
}

/** `advanceOrders` makes later changes, such as shipping a paid order. */
const plans: Plan[] = [
  {
    ago: 24.5 * DAY,
    goods: [[110101, 2]],
    isPaid: true,
    evaluations: [
      {
        score: 5,
        content: '第一泡是炭火，第三泡开始有花，到第七泡还舍不得倒掉。',
        images: ['caddy.ochre.teatable', 'cup-of-tea.celadon.sill'].map(photo),
        answer:
          '您喝得真仔细。这一批焙了三道火，放到明年春天火气退尽，花香会更明显，记得留一罐。到时候也欢迎回来告诉我们，它变成了什么味道。',
      },
    ],
  },
  {
    ago: 24 * DAY,
    goods: [
      [160101, 1],
      [130801, 1],
    ],
    isPaid: true,
    evaluations: [
      { score: 4, content: '别在帆布包上正好，别针再紧一点就更放心了。', images: [], answer: '' },
      {
        score: 5,
        content: '颜色和图上一样，夹在书里很平整。',
        images: [photo('bookmark.jade.desk')],
        answer: '谢谢您，祝您把那本书看完。',
      },
    ],
  },
  {
    ago: 19 * DAY,
    goods: [[150101, 1]],
    then: (order, now) => cancelOrder(order, '画面选错了，重新下单', now - 19 * DAY + 200),
  },
  {
    ago: 18 * DAY,
    goods: [[212401, 1]],
    isPaid: true,
    claim: {
      type: 1,
      reason: '商品有瑕疵',
      remark: '扇面边缘有一根竹丝翘起来了，后来自己压平了。',
      ago: 5 * DAY,
      status: 'withdrawn',
    },
  },
  {
    ago: 17 * DAY,
    goods: [[150701, 1]],
    isPaid: true,
    claim: {
      type: 3,
      reason: '运输中损坏',
      remark: '打开时香炉的一只耳朵磕歪了，其他都好。',
      ago: 6.5 * DAY,
      status: 'returned',
    },
  },
  { ago: 16 * DAY, goods: [[150501, 1]], isPaid: true, memo: '送朋友的，请帮忙放一张空白贺卡' },
  {
    ago: 15 * DAY,
    goods: [[251201, 1]],
    isPaid: true,
    claim: {
      type: 1,
      reason: UNWANTED,
      remark: '朋友也送了我一套，用不上了。',
      ago: 3 * DAY,
    },
  },
  {
    ago: 14 * DAY,
    goods: [[140201, 1]],
    isPaid: true,
    claim: {
      type: 2,
      reason: '七天无理由退货',
      remark: '颜色很美，只是和我的外套不太搭。',
      ago: 3.6 * DAY,
      status: 'returned',
    },
  },
  {
    ago: 13 * DAY,
    goods: [
      [100901, 2],
      [100902, 1],
    ],
    isPaid: true,
  },
  {
    ago: 12.5 * DAY,
    goods: [[220501, 2]],
    isPaid: true,
    claim: {
      type: 2,
      reason: '商品有瑕疵',
      remark: '其中一只杯口有米粒大的气泡，倒水时会挂水。另一只很好，留下了。',
      ago: 6 * HOUR,
    },
  },
  {
    ago: 11.6 * DAY,
    goods: [
      [130201, 1],
      [250701, 1],
    ],
    isPaid: true,
    claim: {
      type: 3,
      reason: '商品有瑕疵',
      remark: '手帐中间有几页粘在一起，想换一本。',
      ago: 2 * DAY,
      status: 'returning',
    },
  },
  {
    ago: 10.6 * DAY,
    goods: [[161001, 1]],
    isPaid: true,
    claim: {
      type: 1,
      reason: '商品与描述不符',
      remark: '伞面比页面上写的小了一圈，想退一部分差价或者退款。',
      ago: 2 * HOUR,
      status: 'asked',
    },
  },
  {
    ago: 8 * DAY,
    goods: [[120401, 1]],
    isPaid: true,
    // Falls after the payment at 40 seconds and the advance to 60. `seedCancellation` then
    // advances the claims to 130 seconds after the order.
    then: (order, now) => seedCancellation(order, now - 8 * DAY + 70),
  },
  { ago: 6 * DAY, goods: [[180401, 1]], isPaid: true },
  {
    ago: 5 * DAY,
    goods: [[252701, 3]],
    isPaid: true,
    storeId: 3,
    then: ({ parts: [part] }, now) => collect(part!, 1, now - 3 * DAY, { clerkId: CLERK }),
  },
  { ago: 2 * DAY, goods: [[180101, 1]], isPaid: true, storeId: 3 },
  {
    ago: 1.6 * DAY,
    goods: [
      [100301, 1],
      [130301, 2],
    ],
    isPaid: true,
  },
  {
    ago: 1.4 * DAY,
    goods: [
      [220201, 1],
      [220401, 2],
      [220601, 1],
      [100201, 1],
      [220901, 1],
    ],
    isPaid: true,
    memo: '搬新家用的，碎了会哭，请多包一层',
  },
  { ago: 1.2 * DAY, goods: [[101201, 1]], isPaid: true },
  { ago: 3 * HOUR, goods: [[170401, 1]], isPaid: true, type: OrderType.gift, memo: '新婚快乐，百年好合' },
  { ago: 2 * MINUTE, goods: [[160901, 1]], isPaid: true },
  {
    ago: 4 * MINUTE,
    goods: [
      [140101, 1],
      [140401, 1],
    ],
  },
]

/**
 * Spreading an array into an object keeps its indexes as keys: `['a', 'b']` becomes `{ 0: 'a', 1:
 * 'b' }`, and an empty array becomes `{}`.
 */
export const toNumberedRecord = <Entry>(entries: Entry[]) => ({ ...entries }) as unknown as Numbered<Entry>

function toRequest({
  goods,
  type = 1,
  storeId,
  memo = '',
  addressId = 1,
  source,
}: PurchasePlan): OrderRequest {
  // A store id switches every line of the order to collection at that store; without one, lines
  // are sent by `ship_method` 1.
  const lines = goods.map(([product_id, nums]) => ({
    product_id,
    nums,
    ...(storeId ? { ship_method: 3, store_id: storeId, verify_mobile: '13800000001' } : { ship_method: 1 }),
  }))
  const merchantOf = (skuId: number) => goodsOf(skuId).goods.merchantId
  // The set drops repeats and keeps the order of first appearance: lines of merchants 5, 7 and 5
  // give `[5, 7]`, and so two entries in `goodsinfo`. Each entry repeats the memo of the plan.
  const merchants = [...new Set(goods.map(([skuId]) => merchantOf(skuId)))]
  const shops = merchants.map((merchant_id) => ({
    merchant_id,
    coupon_ids: '',
    memo,
    products: toNumberedRecord(lines.filter((line) => merchantOf(line.product_id) === merchant_id)),
  }))
  return {
    is_use_red_pck: 0,
    receipt_type: 1,
    uship_id: addressId,
    goodsinfo: toNumberedRecord(shops),
    init_ts: 0,
    order_type: type,
    platform_coupon_ids: '',
    ...source,
  }
}

/**
 * Evaluates the first part of an order in the name of the first user. Evaluations are matched to
 * lines by index, so a plan lists them in the order of its lines.
 */
function addEvaluations({ parts: [part] }: Order, evaluations: NonNullable<Plan['evaluations']>, at: number) {
  const { id: order_id, merchantId: merchant_id, lines } = part!
  const blank = { describe: 0, content: '', images: '', addon: '' }
  const comments = lines.map(({ goodsId: goods_id }) => ({ goods_id, ...blank }))
  // Blank comments go in to get complete records back; the planned score, text, images and answer
  // are laid over them below.
  const read = readEvaluations(part!, { order_id, merchant_id, comments }, store.users[0]!, at)
  // `id` comes last so that nothing spread before it can replace the new id.
  store.comments.unshift(...read.map((one, index) => ({ ...one, ...evaluations[index], id: ++store.lastId })))
  // Copied before `changeStatus` is called, so that it holds the time of the change before the
  // evaluation.
  part!.receivedAt = part!.changedAt
  changeStatus(part!, OrderStatus.evaluated, at)
}

/**
 * Leaves the order as it is 40 seconds after `at`, or at `at` if unpaid. Shipping and other later
 * changes need a call of `advanceOrders` by the caller. Without `addressId`, the request names
 * address 1.
 */
export function buy(plan: PurchasePlan, user: User, at: number) {
  const order = submitOrder(toRequest(plan), user, at)
  if (plan.isPaid) completePayment(startPayment(order, 'wechatpay', at + 40).id, at + 40)
  return order
}

/** Seeds the orders of the first user. */
export function seedOrders(now: number) {
  const [user] = store.users
  for (const plan of plans) {
    // Plans such as `11.6 * DAY` may not come out as exact integers; rounding down keeps the time
    // in whole seconds.
    const at = Math.floor(now - plan.ago)
    const order = buy(plan, user!, at)
    advanceOrders(at + 60)
    plan.then?.(order, now)
    // Has to follow `then`: an order that has already been advanced to `now` would be past the
    // point where it is cancelled or collected.
    advanceOrders(now)
    // The claim is dated in the past, but is made on an order that already has its present status.
    if (plan.claim) seedClaim(order, plan.claim, now)
    if (plan.evaluations) addEvaluations(order, plan.evaluations, now - 3 * DAY)
  }
}
