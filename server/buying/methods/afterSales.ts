import { ClaimType } from '../../../src/contract/codes'
import type { AfterSalesItem } from '../../../src/contract/order'
import { ClaimStatus } from '../../../src/domain/order/claimStatus'
import { findClaim, submitClaim, returnGoods, withdrawClaim } from '../claims'
import { claimInfo, listedClaim } from '../claimWire'
import { unclaimedPieces } from '../codes'
import { readEntries, readText, readPositiveInteger } from '../input'
import { couriers } from '../logistics'
import { oncePerTap } from '../oncePerTap'
import { findPart } from '../orders'
import { reasons } from '../reasons'
import { kindOf } from '../kinds'
import type { Claim, OrderPart } from '../records'
import { refuse, type Call, type Handlers } from '../../call'
import { uploadedPictures } from '../../uploads'
import { store } from '../../store'
import { latestFirst, pageOf } from '../../paging'

const TYPES: number[] = Object.values(ClaimType)
const MAX_PICTURES = 6
const COLLECTED = 2

function typeOf(value: unknown) {
  const type = Number(value)
  return TYPES.includes(type) ? type : refuse('请选择售后类型')
}

/** Id of the collection that the claim is about, if the pieces were collected. */
function readCollection({ goods }: OrderPart, { product_status, verify_log_id }: AfterSalesItem) {
  if (!goods?.store || Number(product_status) !== COLLECTED) return {}
  return { useId: Number(verify_log_id) || refuse('请选择需退款核销记录') }
}

/** Submits a claim once per tap, and again if that claim has ended without a result. */
const submitOnce = (tapId: unknown, call: Call, submit: () => Claim) =>
  oncePerTap(
    tapId,
    call,
    () => ({ aftersales_id: submit().id }),
    ({ aftersales_id }) => {
      const { status } = findClaim(call.requireUser(), aftersales_id)
      return status === ClaimStatus.refused || status === ClaimStatus.over
    },
  )

export const afterSales: Handlers = {
  'order.aftersalesreason': ({ tp }) => reasons(Number(tp)),

  'order.addaftersalesv2': (fields, call) => {
    const found = findPart(call.requireUser(), fields.order_id, fields.merchant_id)
    const type = typeOf(fields.type)
    const items = readEntries(fields.items).map((item) => ({
      lineId: Number(item.id),
      nums: type === ClaimType.cancel ? 0 : readPositiveInteger(item.nums, '请填写正确的数量'),
      reason: readText(item.reason) || refuse('请选择申请原因'),
      remark: readText(item.remark, 150),
      images: uploadedPictures(item.images).slice(0, MAX_PICTURES),
      ...readCollection(found.part, item),
    }))
    const reason = items[0]?.reason ?? refuse('请选择商品')
    return submitOnce(fields.tap_id, call, () => submitClaim(found, { type, reason, items }, call.now))
  },

  /** The older form claims all pieces of the part that can be claimed, except those that were collected in a store. */
  'order.addaftersales': (fields, call) => {
    const found = findPart(call.requireUser(), fields.order_id, fields.merchant_id)
    const reason = readText(fields.reason) || refuse('请选择申请原因')
    const items = found.part.lines
      .map((line) => {
        const claimable = kindOf(found.order).claimablePieces?.(found.part, line, found.order) ?? 0
        return { lineId: line.id, nums: Math.min(claimable, unclaimedPieces(found.part, line).unused) }
      })
      .filter(({ nums }) => nums > 0)
      .map((item) => ({
        ...item,
        reason,
        remark: readText(fields.remark, 150),
        images: uploadedPictures(fields.images).slice(0, MAX_PICTURES),
      }))
    const request = { type: typeOf(fields.type), reason, items }
    return submitOnce(fields.tap_id, call, () => submitClaim(found, request, call.now))
  },

  'order.aftersalesinfo': ({ aftersales_id }, call) =>
    claimInfo(findClaim(call.requireUser(), aftersales_id), call.now),

  'order.aftersaleslist': (fields, call) => {
    const { id } = call.requireUser()
    const wanted = fields.order_id
      ? findPart(call.requireUser(), fields.order_id, fields.merchant_id).part.id
      : ''
    const filter = Number(fields.status)
    const isListed = ({ status }: Claim) => !filter || (filter === 1) === (status === ClaimStatus.open)
    const rows = store.claims
      .filter((claim) => claim.userId === id && isListed(claim) && (!wanted || claim.partId === wanted))
      .sort(latestFirst)
    return { list: pageOf(rows, fields).map((claim) => listedClaim(claim, call.now)) }
  },

  'order.cancelaftersales': ({ aftersales_id }, call) =>
    withdrawClaim(findClaim(call.requireUser(), aftersales_id), call.now),

  'order.sendreship': ({ reship_id, logi_code, logi_no }, call) => {
    const claim = findClaim(call.requireUser(), reship_id)
    if (!couriers.some((courier) => courier.logi_code === logi_code)) refuse('请选择快递公司')
    returnGoods(claim, logi_code, readText(logi_no, 40) || refuse('请输入运单号'), call.now)
  },
}
