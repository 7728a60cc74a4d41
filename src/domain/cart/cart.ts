import type { CartContents, CartItem, MarkupProgress } from '@/contract/cart'
import { Delivery } from '@/contract/delivery'
import { lineAmount } from '../coupon/stacking'
import { sum, type Cents } from '../money'
import { dateStrToTimestamp } from '../time'
import { listToTree, type ShopNode } from './shopTree'

/** Why a line cannot be bought now: an activity sells it, it is off sale, sold out, or there is less than asked for. */
type Lock = '' | 'activity' | 'offSale' | 'soldOut' | 'short'

export interface CartLine extends CartItem {
  lock: Lock
  /** Selected for checkout. */
  isRound: boolean
  /** Marked for deletion. */
  editIsRound: boolean
  /** Its place in an add-on group: from 1 up to `all_index`. */
  markupbuy_act?: Partial<MarkupProgress> & { id: number; r_index: number; all_index: number }
}

export type CartShop = ShopNode<CartLine>

export const isAddOn = (line: Pick<CartItem, 'is_markup_sku'>) => line.is_markup_sku === 1

/** The shop and the platform still offer it, whatever is in stock. */
export const isOffered = ({ products, marketable }: CartItem) => products.is_show === 1 && marketable === 1

/** How a line comes to its buyer. What could be had either way is sent: who wants to collect it has chosen so. */
export function deliveryOf({ ship_method, products }: Pick<CartItem, 'ship_method' | 'products'>) {
  const method = ship_method || products.ship_method
  return method === Delivery.either ? Delivery.parcel : method
}

function lockOf(line: CartItem): Lock {
  const { stock, activity_info } = line.products
  // Within its activity an add-on has a price of its own.
  if (activity_info?.activity && !isAddOn(line)) return 'activity'
  if (!isOffered(line)) return 'offSale'
  if (stock <= 0) return 'soldOut'
  return Number(line.nums) > stock ? 'short' : ''
}

/**
 * The cart as its screen shows it: shops by their oldest line, lines with the newest first, add-on groups in front.
 * `marked` are the lines marked for deletion.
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

/** Add-ons follow the goods of their activity; the user selects neither them nor what is locked. */
export const isSelectable = (line: CartLine) => !line.lock && !isAddOn(line)

export function areAllSelected(lines: CartLine[]) {
  const selectable = lines.filter(isSelectable)
  return selectable.length > 0 && selectable.every((line) => line.isRound)
}

/** The lines that change when these are selected, or dropped: the mark of a locked line can only be taken away. */
export function selectionChange(lines: CartLine[], isRound: boolean) {
  const ids = lines.filter(isRound ? isSelectable : (line) => !isAddOn(line)).map((line) => line.id)
  return { ids, value: isRound ? 1 : 0 }
}

/** The lines marked for deletion once these are all marked, or none of them. */
export function remark(marked: number[], lines: CartLine[]) {
  const ids = lines.map((line) => line.id)
  const others = marked.filter((id) => !ids.includes(id))
  return lines.every((line) => line.editIsRound) ? others : [...others, ...ids]
}

/** What the selection costs before and after its coupons. Something selected costs at least a cent. */
export function cartTotals(selected: CartLine[], discount: Cents) {
  const goods = sum(selected.map(lineAmount))
  return { goods, discount, total: selected.length ? Math.max(goods - discount, 1) : 0 }
}
