import type { Block, BlockCoupon, BlockGoods, BlockPicture } from '../../src/contract/sharepage'
import { maxDiscount, amountText } from '../../src/domain/coupon/amount'
import { thresholdText } from '../../src/domain/coupon/card'
import { sum, toShortYuan } from '../../src/domain/money'
import { latestHeldCoupon, couponDefinition, giveCoupon, givenCoupon } from '../buying/coupons'
import { refuse, type Call, type Handlers } from '../call'
import { voucher } from '../pictures/addresses'
import {
  blockPages,
  claimSeals,
  type PlannedBlock,
  type PlannedCoupons,
  type PlannedPage,
} from '../seed/blockPages'
import { listPrice } from '../shop/goodsRecords'
import { store } from '../store'

/** Sizes of the coupon pictures, by the style of their block. */
const sizes: Record<PlannedCoupons['style'], string> = {
  3: '340x260',
  4: '698x160',
  7: '698x160',
  8: '340x200',
  9: '222x212',
  10: '280x180',
  11: '698x160',
}
const BATCH_STYLE = 11

const findPage = (id: unknown) => blockPages.find((page) => page.id === Number(id)) ?? refuse('活动不存在')

const blockId = (page: PlannedPage, at: number) => page.id * 100 + at + 1

/** Finds a block whose coupons are claimed together. */
function findBatch(id: unknown) {
  const page = findPage(Math.floor(Number(id) / 100))
  const block = page.blocks[(Number(id) % 100) - 1]
  if (block?.style !== BATCH_STYLE) refuse('活动不存在')
  return { page, coupons: block.coupons.map((one) => store.coupons.get(one)!) }
}

const hasCoupon = (couponId: number, { user, now }: Call) =>
  Boolean(latestHeldCoupon(user?.id, couponId, now))

function wireCoupon(id: number, { style, ground }: PlannedCoupons, call: Call): BlockCoupon {
  const coupon = couponDefinition(store.coupons.get(id)!)
  return {
    coupon_id: id,
    coupon_image_url: voucher(
      amountText(coupon),
      thresholdText(coupon),
      coupon.coupon_name,
      ground,
      sizes[style],
    ),
    coupon_image_not_url: claimSeals.not,
    coupon_image_done_url: claimSeals.done,
    user_has: hasCoupon(id, call) ? 1 : 0,
  }
}

function wireBatch({ coupons, name = '', ground, style }: PlannedCoupons, call: Call) {
  const total = sum(coupons.map((id) => maxDiscount(store.coupons.get(id)!)))
  return {
    items_image_url: voucher(
      `¥${toShortYuan(total)}`,
      `${coupons.length}张一起领`,
      name,
      ground,
      sizes[style],
    ),
    batch_user_has: coupons.every((id) => hasCoupon(id, call)) ? 1 : 0,
  }
}

function wireGoods(id: number, now: number): BlockGoods {
  const goods = store.goods.get(id)!
  const { name, image, onSale } = goods
  return { goods_id: id, name, image, marketable: onSale ? 1 : 2, ...listPrice(goods, now) }
}

function wireBlock(block: PlannedBlock, id: number, call: Call): Block {
  const { style } = block
  if ('goods' in block) return { id, style, goods: block.goods.map((one) => wireGoods(one, call.now)) }
  if ('coupons' in block) {
    const ext_items = block.coupons.map((one) => wireCoupon(one, block, call))
    return { id, style, ext_items, ...(style === BATCH_STYLE && wireBatch(block, call)) }
  }
  const picture = ([image_url, jump = '']: [string, string?]): BlockPicture => ({
    image_url,
    jump,
    margin_top: block.isApart ? 1 : 0,
  })
  return {
    id,
    style,
    ext_items: 'pictures' in block ? block.pictures.map(picture) : picture(block.picture),
  }
}

export const blockMethods: Handlers = {
  'sharepage.index'({ id }, call) {
    const page = findPage(id)
    return {
      info: { name: page.name, sub_title: page.subTitle, bg_color: page.colour, status: page.isOver ? 2 : 1 },
      items: page.blocks.map((block, index) => wireBlock(block, blockId(page, index), call)),
    }
  },

  'sharepage.click'({ ad_id }, call) {
    const user = call.requireUser()
    const { page, coupons } = findBatch(ad_id)
    if (page.isOver || coupons.some(({ until }) => until < call.now)) refuse('活动已结束')
    for (const coupon of coupons) giveCoupon(user.id, coupon, call.now)
  },

  'sharepage.item'({ page_id, item_id }, call) {
    const { id } = call.requireUser()
    const { page, coupons } = findBatch(item_id)
    if (page.id !== Number(page_id)) refuse('活动不存在')
    const own = coupons.flatMap((coupon) => latestHeldCoupon(id, coupon.id, call.now) ?? [])
    return { items: [{ coupons: own.map((held) => givenCoupon(held, call.now)) }] }
  },
}
