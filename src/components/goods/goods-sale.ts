import { computed, reactive, watchEffect } from 'vue'
import { api } from '@/config/api'
import { pendingResult, openForResult } from '@/config/common/pageResults'
import { navigateTo, rememberPage } from '@/config/common/navigation'
import { db } from '@/config/db'
import { sendOnce } from '@/config/sendOnce'
import { storedToken } from '@/config/session'
import { lastSetting } from '@/config/userSetting'
import { Delivery } from '@/contract/delivery'
import type { Goods, GroupBuyStep, Sku } from '@/contract/goods'
import type { UserSetting } from '@/contract/user'
import type { UserCoupon } from '@/contract/v2coupon'
import { isOpenAt } from '@/domain/coupon/scope'
import { couponPrice, type CouponPrice } from '@/domain/goods/coupons'
import { saleToday } from '@/domain/goods/dailySale'
import { flashSale, dailyFlashSale, isSaleDay, type FlashSale } from '@/domain/goods/flashSale'
import { withTeamSize } from '@/domain/goods/groupBuy'
import {
  currentOffer,
  offerChangeTimes,
  type BuyType,
  type SheetAction,
  type Offer,
} from '@/domain/goods/currentOffer'
import { addToCart, buyNow, startGroupBuy, type SellingContext } from '@/domain/goods/purchase'
import { quantityBounds } from '@/domain/goods/quantity'
import {
  withoutOffers,
  plainSku,
  readGoods,
  withChoice,
  withSku,
  type GoodsRecord,
} from '@/domain/goods/record'
import type { Cents } from '@/domain/money'
import { oneAtATime } from '@/domain/oneAtATime'
import { shopTime } from '@/domain/shopTime'
import { route, type QueryValue } from '@/kit/route'
import { toast, wasRequestRefused } from '@/kit/ui'

const MINUTE = 60_000

/** Choice of the user. `sku` and `store` are ids. */
interface Choice {
  /** Missing as long as the user has chosen none. */
  sku?: number
  store?: number
  g_ship_method: number
  buyType: BuyType
  nums: number
}

interface Options {
  /** Flash sales are limited to the daily sale hours, as in lists that add to the cart. */
  isDaily?: boolean
  /** The item is sold without presale, flash sale or group buy. */
  isPlain?: boolean
  /** Additional query of the checkout for group buys. */
  teamQuery?: Record<string, QueryValue>
  /** Called when the item is in the cart, before the user is told. */
  onAdded?(): unknown
}

/**
 * State of the purchase of one item: SKU, quantity and kind of purchase. Kept in the data of a page or component, which
 * passes the item to `setGoods` and shows the SKU sheet.
 */
export function goodsSale({ isDaily = false, isPlain = false, teamQuery, onAdded }: Options = {}) {
  /** The item that `setGoods` was called with. */
  let loadedGoods: Goods
  /** The SKU that was requested last; 0 after the reply. */
  let goods_p_id = 0
  let isSignedIn = false
  /** The choice from before a reload of the app. */
  let restored: Choice | undefined
  let isSkuChosen = false

  const sale = reactive({
    goods: null as GoodsRecord | null,
    /** All SKUs of the item. */
    spes_desc: [] as Sku[],
    /** Coupons of the user. They are only loaded if the offer takes any. */
    v2couponlist: [] as UserCoupon[],
    /** Source that led the user to the item, such as a live room or a film. */
    context: {} as SellingContext,
    /** Updated every minute, because coupons depend on the hour, and whenever an offer begins or ends. */
    now: shopTime(),

    isSheetOpen: false,
    buyType: 'buy' as BuyType,
    nums: 1,
    is_gift: false,
    /** The user sells this item, and cannot buy it here. */
    isOwn: false,
    work: oneAtATime(),

    flash: computed((): FlashSale | null => {
      const { goods, now } = sale
      if (!goods) return null
      return isDaily ? dailyFlashSale(goods.product, now, setting()) : flashSale(goods.product, now)
    }),
    /**
     * The current offer. `sheetOffer` is the one for the kind of purchase that was chosen when the sheet was opened.
     */
    offer: computed(
      (): Offer | null => sale.goods && currentOffer(sale.goods, sale.now, undefined, sale.flash),
    ),
    sheetOffer: computed((): Offer | null => {
      const { goods, now, buyType, is_gift, flash } = sale
      // A gift has its normal price during a flash sale, too.
      return goods && currentOffer(goods, now, buyType, is_gift && flash?.phase === 'open' ? null : flash)
    }),
    afterCoupons: computed((): CouponPrice | null => {
      const { goods, offer, now } = sale
      const held = sale.v2couponlist.filter(({ coupon }) => isOpenAt(coupon, now))
      return offer?.takesCoupons ? couponPrice(held, goods!, offer.normal) : null
    }),
    /** Price after coupons in the sheet, or null if it is not shown. */
    sheetAfterCoupons: computed((): Cents | null => {
      const { goods, now, flash, sheetOffer, afterCoupons } = sale
      if (!afterCoupons) return null
      // In lists, the sheet shows no coupon price on the days of a flash sale, even outside its hours. On other pages,
      // it shows none once the sale is sold out.
      const isShown = isDaily
        ? !isSaleDay(goods!.product, now)
        : sheetOffer?.takesCoupons && flash?.phase !== 'soldOut'
      return isShown ? afterCoupons.price : null
    }),

    /** The choice of the user, which `keepAcrossReload` saves. */
    get kept(): Choice | undefined {
      const { goods, buyType, nums } = sale
      if (!goods) return restored
      const { product, select_store, g_ship_method } = goods
      return {
        sku: isSkuChosen ? product.id : undefined,
        store: select_store?.id,
        g_ship_method,
        buyType,
        nums,
      }
    },
    set kept(choice) {
      restored = choice
      isSkuChosen = Boolean(choice?.sku)
    },

    /** Keeps the choice of the user: load the item with the SKU in `kept`, if there is one. */
    setGoods(goods: Goods) {
      const choice = sale.kept
      loadedGoods = goods
      const record = readGoods(withOwnPrice(goods))
      const { g_ship_method, store_lists, select_store, o_ship_method } = record
      sale.goods = {
        ...record,
        g_ship_method: (o_ship_method === Delivery.either && choice?.g_ship_method) || g_ship_method,
        select_store:
          pendingResult('store') ?? store_lists.find(({ id }) => id === choice?.store) ?? select_store,
      }
      if (choice) Object.assign(sale, { buyType: choice.buyType, nums: choice.nums })
      sale.now = shopTime()
      limitQuantity()
    },

    /** Shows the known data at once. If nothing is known, resolves to the result of `refreshSku`. */
    async selectSku(product_id: number): Promise<boolean> {
      isSkuChosen = true
      const known = sale.spes_desc.find(({ id }) => id === product_id)
      if (known) sale.goods = withSku(sale.goods!, skuWithOwnPrice(known))
      limitQuantity()
      const request = sale.refreshSku(product_id)
      return Boolean(known) || request
    },
    /** Resolves to whether this request has updated the SKU. */
    async refreshSku(product_id = sale.goods!.product.id): Promise<boolean> {
      if (!product_id) return false
      goods_p_id = product_id
      const reply = await api.goods_getproductinfo({ product_id })
      if (product_id !== goods_p_id) return false
      goods_p_id = 0
      if (reply) sale.goods = withSku(sale.goods!, skuWithOwnPrice(reply.data))
      sale.now = shopTime()
      limitQuantity()
      void sale.goods_getallproducts()
      void sale.v2coupon_usercoupon()
      return Boolean(reply)
    },
    /** Reloads the item, because its offer may have changed. */
    async reload() {
      void sale.refreshSku()
      const { id, isfav } = sale.goods!
      const reply = await api.goods_appgetdetial({ id })
      if (!reply) return
      const now = withChoice(readGoods(withOwnPrice(reply.data)), sale.goods!)
      // The user may have changed the favourite meanwhile.
      sale.goods = sale.goods!.isfav === isfav ? now : { ...now, isfav: sale.goods!.isfav }
      limitQuantity()
    },
    async goods_getallproducts() {
      const reply = await api.goods_getallproducts({ id: sale.goods!.id })
      if (!reply) return
      sale.spes_desc = reply.data
      // The item may have been loaded without a SKU.
      if (!sale.goods!.product.id && reply.data[0]) sale.setGoods({ ...loadedGoods, product: reply.data[0] })
    },
    async v2coupon_usercoupon() {
      if (!sale.offer?.takesCoupons || !storedToken()) return
      const reply = await api.v2coupon_usercoupon({ is_group_by: 1 })
      if (reply) sale.v2couponlist = reply.data
    },

    showModal(buyType: BuyType, is_gift = false) {
      if (buyType !== sale.buyType) sale.nums = 1
      sale.buyType = buyType
      sale.is_gift = is_gift
      sale.isSheetOpen = true
      limitQuantity()
    },
    hideModal() {
      sale.isSheetOpen = false
    },
    setNums(nums: number) {
      sale.nums = nums
    },
    ladderSel(step: GroupBuyStep) {
      sale.goods = withTeamSize(sale.goods!, step)
    },

    openStores() {
      const page = route('/pages/shangpin/store_lists', { id: sale.goods!.id })
      openForResult(page, 'store', (store) => (sale.goods!.select_store = store))
    },

    performAction(action: SheetAction) {
      if (sale.isOwn) return sale.hideModal()
      return sale.work.run(async () => {
        await actions[action]()
        if (wasRequestRefused()) void sale.reload()
      })
    },
    /** Resolves to whether the user can go on to the next page. For a guest, the request opens the login page. */
    async checkLogin(): Promise<boolean> {
      const here = rememberPage()
      isSignedIn ||= Boolean(await api.user_info())
      return isSignedIn && here.isOnTop()
    },
  })

  function withOwnPrice(goods: Goods) {
    return isPlain ? withoutOffers(goods) : goods
  }

  function skuWithOwnPrice(sku: Sku) {
    return isPlain ? plainSku(sku) : sku
  }

  async function order_create() {
    const { context, is_gift: isGift } = sale
    const order = buyNow(sale.goods!, sale.sheetOffer!, sale.nums, { isGift, ...context })
    if (order.problem !== undefined) return toast(order.problem)
    sale.hideModal()
    db.set('orderList', order.orderList)
    if (await sale.checkLogin()) navigateTo(route('/pages/order/edit_order', order.query))
  }

  async function cart_add() {
    const order = addToCart(sale.goods!, sale.sheetOffer!, sale.nums)
    if (order.problem !== undefined) return toast(order.problem)
    const { fields } = order
    const { buyType } = sale
    if (!(await sendOnce(['cart', fields], (tap_id) => api.cart_add({ ...fields, tap_id })))) return
    // The user may have opened the sheet again for another purpose.
    if (sale.buyType === buyType) sale.hideModal()
    await onAdded?.()
    toast('加入成功')
  }

  async function createPintuan() {
    const order = startGroupBuy(sale.goods!, sale.sheetOffer!, sale.nums)
    if (order.problem !== undefined) return toast(order.problem)
    sale.hideModal()
    if (!(await sale.checkLogin())) return
    db.set('goods_detail', order.goods_detail)
    navigateTo(route('/pages-boost/spell_group/edit_order', { ...teamQuery, ...sale.context }))
  }

  async function helpingactivities_launch() {
    const goods = sale.goods!
    const { sponsor_id, helping_activity_id, id: goods_id } = goods
    const page = '/pages-boost/boost/boost_details'
    if (sponsor_id) return navigateTo(route(page, { id: sponsor_id }))
    const here = rememberPage()
    const reply = await api.helpingactivities_launch({ activity_id: helping_activity_id!, goods_id })
    if (!reply) return
    goods.sponsor_id = reply.data.id
    if (here.isOnTop()) navigateTo(route(page, { type: 1, id: reply.data.id }))
  }

  const actions: Record<SheetAction, () => Promise<unknown>> = {
    buy: order_create,
    cart: cart_add,
    groupBuy: createPintuan,
    boost: helpingactivities_launch,
  }

  function setting() {
    return lastSetting() as UserSetting
  }

  function limitQuantity() {
    const { min, max } = quantityBounds(sale.sheetOffer!)
    sale.nums = Math.max(min, Math.min(sale.nums, max))
  }

  function changeTimes(goods: GoodsRecord) {
    const { now } = sale
    if (!isDaily) return offerChangeTimes(goods, now)
    const { start, end } = saleToday(now, setting())
    return [...offerChangeTimes(goods, now), start, end]
  }

  watchEffect((onCleanup) => {
    const { goods, now } = sale
    const minute = now - (now % MINUTE) + MINUTE
    const next = Math.min(minute, ...(goods ? changeTimes(goods) : []).filter((turn) => turn >= now))
    // Some offers begin strictly after their time, so 1 ms is added. `now` may be outdated.
    const timer = setTimeout(() => (sale.now = shopTime()), next - shopTime() + 1)
    onCleanup(() => clearTimeout(timer))
  })

  return sale
}

export type GoodsSale = ReturnType<typeof goodsSale>
