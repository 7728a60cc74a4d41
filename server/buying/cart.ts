import type { CartItem, CartProduct } from '../../src/contract/cart'
import { timeToDate } from '../../src/domain/time'
import { toYuan } from '../../src/domain/money'
import { runningSeckill, saleStock } from '../prices'
import { store, type Goods, type Sku } from '../store'
import { hasOnlyAddOns, missingForAddOns, addOnProgress, type CountedLine } from './markup'
import type { CartLine } from './records'
import { goodsOf, isTeamOnly, normalPrice, specText } from './terms'

/** The activity of a SKU that has to be bought outside the cart. */
function activityOutsideCart(goods: Goods, sku: Sku, now: number): CartProduct['activity_info'] {
  if (goods.presale) return { activity: 'presale', activity_price: toYuan(sku.price) }
  if (sku.kill && saleStock(sku) && runningSeckill(goods, now))
    return { activity: 'time_limited', activity_price: toYuan(sku.kill.price) }
  if (isTeamOnly(goods, now))
    return { activity: 'group_buy', activity_price: toYuan(goods.groupBuy!.ladder[0]!.price) }
  return {}
}

export function addOnPrice({ addOnOf, skuId }: Pick<CartLine, 'addOnOf' | 'skuId'>) {
  return store.markups.get(addOnOf)?.offers.find((offer) => offer.skuId === skuId)?.price
}

/** A line that cannot be ordered stays selected, but is left out of the order. */
function canOrder({ skuId, nums }: CartLine, now: number) {
  const { sku, goods } = goodsOf(skuId)
  return goods.onSale && sku.stock >= nums && !activityOutsideCart(goods, sku, now)?.activity
}

/**
 * Lines of the user's cart that count for add-on activities: the ordinary lines that would be ordered, and the add-ons.
 */
export function countedLines(userId: number, now: number): CountedLine[] {
  return store.cartLines
    .filter((line) => line.userId === userId && (line.addOnOf || (line.isSelected && canOrder(line, now))))
    .map((line) => {
      const { sku, goods } = goodsOf(line.skuId)
      return { sku, goods, nums: line.nums, price: normalPrice(goods, sku, now), isAddOn: !!line.addOnOf }
    })
}

function cartItem(line: CartLine, counted: CountedLine[], now: number): CartItem {
  const { sku, goods } = goodsOf(line.skuId)
  const place = store.stores.get(line.storeId)
  const markup = store.markups.get(line.addOnOf)
  const shopLines = counted.filter((one) => one.goods.merchantId === goods.merchantId)
  const canBuy = !!markup && !missingForAddOns(markup, counted) && goods.onSale && sku.stock >= line.nums
  return {
    id: line.id,
    product_id: sku.id,
    nums: line.nums,
    is_select: line.isSelected ? 1 : 0,
    marketable: goods.onSale ? 1 : 2,
    is_markup_sku: markup ? 1 : 0,
    markup_id: line.addOnOf || (goods.markupId ?? 0),
    can_buy: canBuy ? 1 : 0,
    ctime: timeToDate(line.at),
    ship_method: line.shipMethod,
    store_id: line.storeId,
    store: place ? { id: place.id, store_name: place.name, address: place.address } : null,
    can_use_red_packet: 1,
    // Add-ons alone are shipped free: they cost more than this amount of one cent.
    ...(markup && hasOnlyAddOns(shopLines) && { free_goods_money: toYuan(1) }),
    products: {
      id: sku.id,
      goods_id: goods.id,
      merchant_id: goods.merchantId,
      merchant_name: store.merchants.get(goods.merchantId)!.name,
      name: goods.name,
      image_path: sku.image,
      price: toYuan(addOnPrice(line) ?? normalPrice(goods, sku, now)),
      stock: sku.stock,
      is_show: 1,
      spes_desc: specText(goods, sku),
      ship_method: goods.shipMethod,
      goods_cat_id: goods.merchantCategoryId,
      admin_goods_cat_id: goods.categoryId,
      activity_info: activityOutsideCart(goods, sku, now),
    },
  }
}

export function cartContents(userId: number, now: number) {
  const counted = countedLines(userId, now)
  const list = store.cartLines
    .filter((line) => line.userId === userId)
    .map((line) => cartItem(line, counted, now))
  const markups = [...store.markups.values()].filter(({ id }) => list.some((item) => item.markup_id === id))
  return {
    list,
    markupbuy_acts: Object.fromEntries(markups.map((markup) => [markup.id, addOnProgress(markup, counted)])),
  }
}
