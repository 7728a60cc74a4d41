import { OrderStatus } from '../../../src/contract/codes'
import type { ClerkLogRow, ClerkVoucher, VoucherCode, VoucherOrder } from '../../../src/contract/order'
import { Delivery } from '../../../src/contract/delivery'
import { toYuan } from '../../../src/domain/money'
import { timeToDate } from '../../../src/domain/time'
import { refuse, type Call, type Handlers } from '../../call'
import { pageOf } from '../../paging'
import { findUser, store, type User } from '../../store'
import { collect, isRevocable, countCollectedPieces, undoCollection, piecesToCollect } from '../codes'
import { readIds, readText, readPositiveInteger } from '../input'
import { oncePerTap } from '../oncePerTap'
import { isOfGoods, storeInfo, verification, type GoodsPart } from '../kinds/goodsPart'
import { findOpenClaim, partAmount } from '../orders'
import type { CodeUse, Order } from '../records'
import { statusLabelOf } from '../wire'

interface Voucher {
  order: Order
  part: GoodsPart
}

const USABLE: number[] = [OrderStatus.toCollect, OrderStatus.partlyCollected]

/** All paid goods that are collected with a code. */
const allVouchers = () =>
  store.orders
    .filter(({ paidAt }) => paidAt)
    .flatMap((order) =>
      order.parts
        .filter(isOfGoods)
        .filter(({ way }) => way === Delivery.store)
        .map((part): Voucher => ({ order, part })),
    )

function requireClerk({ requireUser }: Call) {
  const user = requireUser()
  return user.clerkOf?.length ? user : refuse('您还不是门店店员，无法核销')
}

/** Clerks can only read codes of their own shops. */
function findVoucher({ clerkOf }: User, { verify_code }: VoucherCode): Voucher {
  const code = readText(verify_code, 50)
  const found = allVouchers().find(({ part }) => code && part.goods.store?.code === code)
  if (!found) return refuse('核销码不存在，请核对后重试')
  return clerkOf!.includes(found.part.merchantId) ? found : refuse('该核销码不属于您的门店')
}

const mobileOf = (clerkId?: number) => findUser(clerkId)?.mobile ?? '门店'

const itemsOf = ({ lines }: GoodsPart) =>
  lines.map(({ image, name, spec, nums }) => ({ image_url: image, name, addon: spec, nums }))

function verifyFields({ order, part }: Voucher) {
  const { name, mobile, wait_nums, start_time, end_time } = verification(order, part)!
  const date = (time: string) => time.slice(0, 10).replaceAll('-', '.')
  return { name, mobile, wait_nums, start_time: date(start_time), end_time: date(end_time) }
}

function clerkView(voucher: Voucher): ClerkVoucher {
  const { order, part } = voucher
  return {
    order_id: part.id,
    status_txt: statusLabelOf(order, part),
    text_status: part.status,
    ship_method: part.way,
    merchant: { name: store.merchants.get(part.merchantId)!.name },
    store: { address: storeInfo(part)?.address ?? '' },
    items: itemsOf(part),
    verify: verifyFields(voucher),
    verify_log: part.goods
      .store!.uses.map((use) => ({
        ctime: timeToDate(use.at),
        nums: countCollectedPieces(use),
        clerk_mobile: mobileOf(use.clerkId),
        clerk_status_txt: use.isRevoked ? '已撤回' : '已核验',
      }))
      .reverse(),
  }
}

const collectionsBy = ({ id }: User) =>
  allVouchers()
    .flatMap(({ part }) => part.goods.store!.uses.map((use) => ({ part, use })))
    .filter(({ use }) => use.clerkId === id)
    .sort((one, other) => other.use.id - one.use.id)

function logRow({ part, use }: { part: GoodsPart; use: CodeUse }): ClerkLogRow {
  return {
    id: use.id,
    goods_name: part.lines[0]!.name,
    nums: countCollectedPieces(use),
    order_id: part.id,
    merchant_name: store.merchants.get(part.merchantId)!.name,
    ctime: timeToDate(use.at),
    status: use.isRevoked ? 2 : isRevocable(part, use) ? 1 : 0,
    clerk_index_status_txt: use.isRevoked ? '已撤回' : '撤回',
  }
}

/** Status for the buyer: 1 can be used, 2 cannot, such as a used or expired one, 3 has an open after-sales claim. */
function voucherStatus({ part }: Voucher) {
  if (findOpenClaim(part)) return 3
  return USABLE.includes(part.status) ? 1 : 2
}

function voucherOrder(voucher: Voucher): VoucherOrder {
  const { order, part } = voucher
  const info = storeInfo(part)
  return {
    order_id: part.id,
    merchant_id: part.merchantId,
    merchant_name: store.merchants.get(part.merchantId)!.name,
    order_status: part.status,
    order_status_label: statusLabelOf(order, part),
    ship_method: part.way,
    allPrice: toYuan(partAmount(part)),
    products: itemsOf(part),
    store_info: info && { address: info.address },
    verify: verifyFields(voucher),
  }
}

export const vouchers: Handlers = {
  'order.clerkindex'({ filter, ...page }, call) {
    const user = requireClerk(call)
    const all = collectionsBy(user)
    const today = all.filter(({ use }) => timeToDate(use.at, true) === timeToDate(call.now, true))
    return {
      list: pageOf(Number(filter) === 1 ? today : all, page).map(logRow),
      user: { mobile: user.mobile },
      count_today: today.length,
      count_history: all.length,
    }
  },
  'order.clerkview': (fields, call) => clerkView(findVoucher(requireClerk(call), fields)),
  'order.verify'(fields, call) {
    const user = requireClerk(call)
    const { part } = findVoucher(user, fields)
    const nums = readPositiveInteger(fields.num, '请输入次数')
    const handOver = () => {
      if (!USABLE.includes(part.status)) refuse('该核销码已失效或已用完')
      const remaining = piecesToCollect(part)
      if (fields.wait_nums !== undefined && Number(fields.wait_nums) !== remaining)
        refuse('剩余次数有变化，请重新核验')
      if (nums > remaining) refuse('剩余次数不足')
      return collect(part, nums, call.now, { clerkId: user.id }).id
    }
    const isRevoked = (useId: number) =>
      part.goods.store!.uses.some((use) => use.id === useId && use.isRevoked)
    oncePerTap(fields.tap_id, call, handOver, isRevoked)
  },
  'order.cancelverify'({ verify_log_id }, call) {
    const found = collectionsBy(requireClerk(call)).find(({ use }) => use.id === Number(verify_log_id))
    const { part, use } = found ?? refuse('核验记录不存在')
    // Undone already, for example by a request whose reply was lost.
    if (use.isRevoked) return
    if (!isRevocable(part, use)) refuse('该订单已完成或正在售后，不能撤回')
    undoCollection(part, use, call.now)
  },

  'order.verifyorderlist'({ verify_status, ...page }, { requireUser }) {
    const { id } = requireUser()
    const statuses = readIds(verify_status)
    const own = allVouchers()
      .filter(
        (one) => one.order.userId === id && !one.part.isDeleted && statuses.includes(voucherStatus(one)),
      )
      .sort((one, other) => other.order.at - one.order.at)
    return { list: pageOf(own, page).reverse().map(voucherOrder) }
  },
}
