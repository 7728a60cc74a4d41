import { defineComponent } from 'vue'
import { storedToken } from '@/config/session'
import type { Goods, GroupBuyStep, Sku } from '@/contract/goods'
import type { UserCoupon } from '@/contract/v2coupon'
import { couponPrice, type CouponPrice } from '@/domain/goods/coupons'
import { flashSale, type FlashSale } from '@/domain/goods/flashSale'
import { chooseStep } from '@/domain/goods/groupBuy'
import { priceKind, turningPoints, type BuyType, type Deed, type Offer } from '@/domain/goods/priceKind'
import { addToCart, buyNow, startGroupBuy, type SellingContext } from '@/domain/goods/purchase'
import { quantityBounds } from '@/domain/goods/quantity'
import { readGoods, withSku, type GoodsRecord } from '@/domain/goods/record'
import type { Cents } from '@/domain/money'
import { route, type QueryValue } from '@/kit/route'
import { toast } from '@/kit/ui'

/** A timer cannot wait longer than 24 days; it would fire at once. */
const LONGEST_WAIT = 24 * 60 * 60 * 1000
const NO_ROOM = '手机空间不足，请清理后再试'

/**
 * A goods and what the shopper is about to do with it: the SKU, the quantity, the way of buying. Whatever sells a
 * goods extends this, loads the goods, and draws it with the SKU sheet.
 */
export default defineComponent({
  data: () => ({
    goods: null as GoodsRecord | null,
    /** All SKUs of the goods. */
    spes_desc: [] as Sku[],
    /** The last SKU that the server vouched for, and the one it is being asked about. */
    confirmed: null as Sku | null,
    goods_p_id: 0,
    /** The coupons that the shopper holds. */
    v2couponlist: [] as UserCoupon[],

    isSheetOpen: false,
    buyType: 'buy' as BuyType,
    nums: 1,
    is_gift: false,

    /** Moves on when the goods turns to another way of being sold. */
    now: Date.now(),
    turnTimer: undefined as ReturnType<typeof setTimeout> | undefined,
    isToken: false,
    isBusy: false,
  }),
  computed: {
    flash(): FlashSale | null {
      return this.goods && flashSale(this.goods.product, this.now)
    },
    /** How the goods is sold now, and how the open sheet sells it. */
    offer(): Offer | null {
      return this.goods && priceKind(this.goods, this.now, undefined, this.flash)
    },
    sheetOffer(): Offer | null {
      return this.goods && priceKind(this.goods, this.now, this.buyType, this.flash)
    },
    afterCoupons(): CouponPrice | null {
      const { goods, offer } = this
      return offer?.takesCoupons ? couponPrice(this.v2couponlist, goods!, offer.normal) : null
    },
    /** As the sheet tells it: goods left over from a flash sale get their coupons at order confirmation. */
    sheetAfterCoupons(): Cents | null {
      const isShown = this.sheetOffer?.takesCoupons && this.flash?.phase !== 'soldOut'
      return isShown && this.afterCoupons ? this.afterCoupons.price : null
    },
    turns(): number[] {
      return this.goods ? turningPoints(this.goods) : []
    },
    context: (): SellingContext => ({}),
    /** What the group-buy order page is opened with. */
    teamQuery: (): Record<string, QueryValue> => ({}),
  },
  watch: {
    turns: 'awaitTurn',
    now: 'awaitTurn',
  },
  beforeUnmount() {
    clearTimeout(this.turnTimer)
  },
  methods: {
    takeGoods(goods: Goods) {
      this.goods = readGoods(goods)
      this.confirmed = goods.product
      this.now = Date.now()
      this.fitQuantity()
    },
    awaitTurn() {
      clearTimeout(this.turnTimer)
      const next = Math.min(...this.turns.filter((turn) => turn >= this.now)) - this.now
      // A sale begins and ends strictly after its moment.
      if (next < Infinity)
        this.turnTimer = setTimeout(() => (this.now = Date.now()), Math.min(next + 1, LONGEST_WAIT))
    },

    /** Another SKU. What is known of it shows at once. */
    async goods_getproductinfo(product_id: number) {
      if (product_id === this.goods_p_id) return
      const known = this.spes_desc.find(({ id }) => id === product_id)
      if (known) this.goods = withSku(this.goods!, known)
      this.nums = 1
      this.fitQuantity()
      await this.refreshSku(product_id)
    },
    async refreshSku(product_id: number) {
      this.goods_p_id = product_id
      const reply = await this.$api.goods_getproductinfo({ product_id })
      // The shopper has gone on to another one.
      if (product_id !== this.goods_p_id) return
      this.goods_p_id = 0
      if (reply) this.confirmed = reply.data
      this.goods = withSku(this.goods!, this.confirmed!)
      this.now = Date.now()
      this.fitQuantity()
      void this.goods_getallproducts()
      void this.v2coupon_usercoupon()
    },
    async goods_getallproducts() {
      const reply = await this.$api.goods_getallproducts({ id: this.goods!.id })
      if (reply) this.spes_desc = reply.data
    },
    async v2coupon_usercoupon() {
      if (!this.offer?.takesCoupons || !storedToken()) return
      const reply = await this.$api.v2coupon_usercoupon({ is_group_by: 1 })
      if (reply) this.v2couponlist = reply.data
    },

    showModal(buyType: BuyType, is_gift = false) {
      if (buyType !== this.buyType) this.nums = 1
      this.buyType = buyType
      this.is_gift = is_gift
      this.isSheetOpen = true
      this.fitQuantity()
    },
    hideModal() {
      this.isSheetOpen = false
    },
    fitQuantity() {
      const { min, max } = quantityBounds(this.sheetOffer!)
      this.nums = Math.max(min, Math.min(this.nums, max))
    },
    ladderSel(step: GroupBuyStep) {
      this.goods = chooseStep(this.goods!, step)
    },

    /** Taps are dropped while an earlier one has not had its outcome. */
    async once(step: () => Promise<unknown>) {
      if (this.isBusy) return
      this.isBusy = true
      await step().finally(() => (this.isBusy = false))
    },
    act(deed: Deed) {
      const deeds = {
        buy: this.order_create,
        cart: this.cart_add,
        groupBuy: this.createPintuan,
        boost: this.helpingactivities_launch,
      }
      void this.once(deeds[deed])
    },
    /** The server's word that somebody is signed in. When nobody is, it has opened the login page. */
    async checkLogin() {
      this.isToken ||= Boolean(await this.$api.user_info())
      return this.isToken
    },
    async order_create() {
      const { is_gift: isGift, context } = this
      const order = buyNow(this.goods!, this.sheetOffer!, this.nums, { isGift, ...context })
      if (order.problem !== undefined) return toast(order.problem)
      this.hideModal()
      if (!this.$db.set('orderList', order.orderList)) return toast(NO_ROOM)
      if (await this.checkLogin()) this.$common.navigateTo(route('/pages/order/edit_order', order.query))
    },
    async cart_add() {
      const order = addToCart(this.goods!, this.sheetOffer!, this.nums)
      if (order.problem !== undefined) return toast(order.problem)
      this.hideModal()
      if (await this.$api.cart_add(order.fields)) toast('加入成功')
    },
    async createPintuan() {
      const order = startGroupBuy(this.goods!, this.sheetOffer!, this.nums)
      if (order.problem !== undefined) return toast(order.problem)
      this.hideModal()
      if (!(await this.checkLogin())) return
      if (!this.$db.set('goods_detail', order.goods_detail)) return toast(NO_ROOM)
      this.$common.navigateTo(route('/pages-boost/spell_group/edit_order', this.teamQuery))
    },
    async helpingactivities_launch() {
      const goods = this.goods!
      const { sponsor_id, helping_activity_id, id: goods_id } = goods
      const page = '/pages-boost/boost/boost_details'
      if (sponsor_id) return this.$common.navigateTo(route(page, { id: sponsor_id }))
      const reply = await this.$api.helpingactivities_launch({
        activity_id: helping_activity_id!,
        goods_id,
      })
      if (!reply) return
      goods.sponsor_id = reply.data.id
      this.$common.navigateTo(route(page, { type: 1, id: reply.data.id }))
    },
  },
})
