import type { PaymentInfo } from '../../src/contract/payments'
import { isDeepStrictEqual } from 'node:util'
import { deserialize, serialize } from 'node:v8'
import { methods, type BesideOf, type DataOf, type MethodName, type RequestOf } from '../../src/contract'
import type { OrderedProduct, OrderRequest } from '../../src/contract/v2order'
import { readQuery, runMethod } from '../api'
import { refuseExpiredLogin } from '../call'
import { store } from '../store'
import { thisSecond } from '../time'
import { applyDueChanges } from './dueChanges'

type ReplyTo<M extends MethodName> = { data: DataOf<M> } & BesideOf<M>

/**
 * Tables that are not compared: goods and articles because they are large, the others because refused requests are
 * allowed to change codes and the numbers of attempts.
 */
const IGNORED_TABLES = {
  goods: null,
  articles: null,
  smsCodes: null,
  proofTries: null,
  cardTries: null,
}
const serializeStore = () => serialize({ ...store, ...IGNORED_TABLES, comments: store.comments.length })

function expectUnchanged(method: string, before: Buffer) {
  const after = serializeStore()
  // Equal data can have different bytes, because a number has two encodings. Only then is the slower comparison needed.
  if (after.equals(before) || isDeepStrictEqual(deserialize(after), deserialize(before))) return
  throw new Error(`${method} was refused, but has changed something`)
}

/**
 * Converts the fields as the network does: without references and undefined values, and all text in the address of a
 * GET request.
 */
function toReceivedFields(method: MethodName, fields: unknown) {
  const sent = JSON.parse(JSON.stringify(fields)) as Record<string, unknown>
  if (methods[method].verb !== 'GET') return sent
  const texts = Object.entries(sent)
    .filter(([, value]) => value !== null)
    .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : String(value)])
  return readQuery(method, Object.fromEntries(texts))
}

/** Sends requests as a user or a guest, at a time that tests can set. Checks that refused requests change nothing. */
export class Shopper {
  now = thisSecond()

  sender = ''

  constructor(readonly userId: number | null = 1) {}

  async request<M extends MethodName>(method: M, fields: RequestOf<M>): Promise<ReplyTo<M>> {
    const user = store.users.find((one) => one.id === this.userId) ?? null
    const call = {
      token: '',
      user,
      requireUser: () => user ?? refuseExpiredLogin(),
      now: this.now,
      origin: '',
      deviceId: '',
      sender: this.sender,
    }
    applyDueChanges(this.now)
    const before = serializeStore()
    const answer = await runMethod(method, toReceivedFields(method, fields), call).catch(
      (refusal: unknown) => {
        expectUnchanged(method, before)
        throw refusal
      },
    )
    if ((answer.data as { status?: number } | null)?.status === 0) expectUnchanged(method, before)
    return JSON.parse(JSON.stringify(answer))
  }

  /** Returns the number of the order, or the reason for the refusal. */
  async order(request: OrderRequest): Promise<string> {
    const { data } = await this.request('v2order.create', request)
    return 'order_id' in data ? data.order_id : data.msg
  }

  async pay(order: string) {
    const { data } = await this.request('user.pay', { ids: order, payment_code: 'alipay', payment_type: 1 })
    return { ...(data as PaymentInfo), id: paymentIdIn(data) }
  }
}

export const paymentIdIn = (data: unknown) => (data as PaymentInfo).notify_url.split('/').pop()!

/** A request for one SKU, as the checkout sends it. */
export function orderOf(
  skuId: number,
  product: Partial<OrderedProduct> = {},
  fields: Partial<OrderRequest> & { coupon_ids?: string } = {},
): OrderRequest {
  const { merchantId } = store.goods.get(store.skus.get(skuId)!.goodsId)!
  const { coupon_ids = '', ...request } = fields
  const products = { 0: { product_id: skuId, nums: 1, ship_method: 1, ...product } }
  return {
    is_use_red_pck: false,
    receipt_type: 1,
    uship_id: 1,
    goodsinfo: { 0: { merchant_id: merchantId, coupon_ids, memo: '', products } },
    init_ts: 1000,
    order_type: 1,
    platform_coupon_ids: '',
    ...request,
  }
}
