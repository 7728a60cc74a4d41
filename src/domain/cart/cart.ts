import type { CartContents, CartItem, MarkupProgress } from '@/contract/cart'
import { Delivery } from '@/contract/delivery'
import { lineAmount } from '../coupon/stacking'
import { sum, type Cents } from '../money'
import { dateStrToTimestamp } from '../time'
import { listToTree, type ShopNode } from './shopTree'

/**
 * Why a line cannot be bought now: it is sold in an activity, off sale or sold out, or the stock is smaller than its
 * quantity.
 */
type Lock = '' | 'activity' | 'offSale' | 'soldOut' | 'short'

export interface CartLine extends CartItem {
  lock: Lock
  /** Selected for checkout. */
  isRound: boolean
  /** Marked for deletion. */
  editIsRound: boolean
  /** `r_index` is the position of the line in its add-on group, from 1 to `all_index`. */
  markupbuy_act?: Partial<MarkupProgress> & { id: number; r_index: number; all_index: number }
}

export type CartShop = ShopNode<CartLine>

export const isAddOn = (line: Pick<CartItem, 'is_markup_sku'>) => line.is_markup_sku === 1

/** Whether the item is on sale and its SKU is not hidden, in stock or not. */
export const isOffered = ({ products, marketable }: CartItem) => products.is_show === 1 && marketable === 1

/**
 * Delivery method of a line. An item that can be sent or collected is sent unless the user has chosen to collect it.
 */
export function deliveryMethodOf({ ship_method, products }: Pick<CartItem, 'ship_method' | 'products'>) {
  const method = ship_method || products.ship_method
  return method === Delivery.either ? Delivery.parcel : method
}

function lockOf(line: CartItem): Lock {
  const { stock, activity_info } = line.products
  // Add-ons have their own price, so an activity with the same item does not lock them.
  if (activity_info?.activity && !isAddOn(line)) return 'activity'
  if (!isOffered(line)) return 'offSale'
  if (stock <= 0) return 'soldOut'
  return Number(line.nums) > stock ? 'short' : ''
}

/**
 * The cart by shop. Shops whose oldest line is newer come first. In each shop, add-on groups come first, then the other
 * lines from new to old. `marked`: ids of the lines marked for deletion.
 */
export function cartShops({ list, markupbuy_acts }: CartContents, marked: number[] = []): CartShop[] {
  const times = new Map(list.map(({ id, ctime }) => [id, dateStrToTimestamp(ctime)]))
  const newestFirst = (one: CartLine, other: CartLine) => times.get(other.id)! - times.get(one.id)!
  return listToTree(list.map((item) => toCartLine(item, marked)).sort(newestFirst))
    .sort(newestFirst)
    .map((shop) => ({ ...shop, children: groupAddOns(shop.children, markupbuy_acts) }))
}

function toCartLine(item: CartItem, marked: number[]): CartLine {
  const lock = lockOf(item)
  const isRound = isAddOn(item) ? item.can_buy === 1 : !!item.is_select && !lock
  return { ...item, lock, isRound, editIsRound: marked.includes(item.id) }
}

function groupAddOns(lines: CartLine[], acts: CartContents['markupbuy_acts'] = {}): CartLine[] {
  const ids = [...new Set(lines.flatMap((line) => line.markup_id || []))].sort((a, b) => a - b)
  const groups = ids.map((id) => {
    const group = lines.filter((line) => line.markup_id === id)
    const ordered = [...group.filter((line) => !isAddOn(line)), ...group.filter(isAddOn)]
    return ordered.map((line, index) => ({
      ...line,
      markupbuy_act: { ...acts[id], id, r_index: index + 1, all_index: group.length },
    }))
  })
  return [...groups.flat(), ...lines.filter((line) => !line.markup_id)]
}

export const linesOf = (shops: CartShop[]) => shops.flatMap((shop) => shop.children)
export const selectedLines = (shops: CartShop[]) => linesOf(shops).filter((line) => line.isRound)

/** The user cannot select add-ons: they follow the goods of their activity. */
export const isSelectable = (line: CartLine) => !line.lock && !isAddOn(line)

export function areAllSelected(lines: CartLine[]) {
  const selectable = lines.filter(isSelectable)
  return selectable.length > 0 && selectable.every((line) => line.isRound)
}

/** Never selects locked lines. */
export function selectionChange(lines: CartLine[], isRound: boolean) {
  const ids = lines.filter(isRound ? isSelectable : (line) => !isAddOn(line)).map((line) => line.id)
  return { ids, value: isRound ? 1 : 0 }
}

/** Marks these lines for deletion, or unmarks them if all are marked. Returns the ids of all marked lines. */
export function toggleMarks(marked: number[], lines: CartLine[]) {
  const ids = lines.map((line) => line.id)
  const others = marked.filter((id) => !ids.includes(id))
  return lines.every((line) => line.editIsRound) ? others : [...others, ...ids]
}

/**
 * Price of the selected lines before (`goods`) and after the coupons (`total`). At least one cent is left to pay,
 * unless no line is selected.
 */
export function cartTotals(selected: CartLine[], discount: Cents) {
  const goods = sum(selected.map(lineAmount))
  return { goods, discount, total: selected.length ? Math.max(goods - discount, 1) : 0 }
}
