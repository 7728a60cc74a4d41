import type { HeldFirstCoupon } from '@/contract/coupon'
import type { ShipAddress } from '@/contract/addresses'
import type { Writing } from '@/domain/content/writing'
import type { StoreRecord } from '@/domain/goods/record'
import type { Invoice } from '@/domain/order/request'
import type { Address } from '@/kit/route'
import { pages, topPage, type Page } from '@/kit/stack'
import { navigateTo } from './navigation'

/** An address as its editor returns it: without the id of its region, which only the server knows. */
export type NewAddress = Pick<ShipAddress, 'id' | 'area_name' | 'address' | 'name' | 'mobile'>

/** A place as the map page returns it. */
export interface PickedPlace {
  data?: {
    title: string
    location?: { lat: number; lng: number }
    ad_info?: { province: string; city: string; district: string }
  }
}

/** Choices that a page can return to the page that opened it. */
export interface Answers {
  address: NewAddress
  /** Delivery address of a meal; false if the chosen address was deleted. */
  mealAddress: ShipAddress | false
  place: PickedPlace
  /** Store where the goods are collected. */
  store: StoreRecord
  /** Invoice for the goods of one shop. An empty object means no invoice. */
  invoice: { merchant: number; invoice: Invoice }
  /** A first-generation coupon; false for none. */
  coupon: HeldFirstCoupon | false
  /** For the film or image post that is being published. */
  topic: Writing['content_cat'][number]
  goods: Pick<Writing, 'goods_id' | 'selTab'>
}

type Kind = keyof Answers

const questions = new WeakMap<Page, { kind: Kind; take(value: never): void }>()
/** Results by the page that will read them. */
const kept = new WeakMap<Page, Partial<Answers>>()

/** Opens a page after a tap, and passes what the user chooses there to `take`. */
export function openForResult<K extends Kind, Text extends string>(
  text: Address<Text>,
  kind: K,
  take: (value: Answers[K]) => void,
) {
  const before = topPage()
  navigateTo(text)
  const asked = topPage()
  if (asked && asked !== before) questions.set(asked, { kind, take })
}

/**
 * Returns a choice to the page that opened the top page for it. Call it before the top page closes; or pass the page,
 * if the user may leave while the choice is being saved.
 */
export function returnResult<K extends Kind>(kind: K, value: Answers[K], page = topPage()) {
  const question = page && questions.get(page)
  if (question?.kind === kind) question.take(value as never)
  if (!page || question) return
  // A reload loses the receivers, and builds a covered page only when it is shown again. Saves the result for that
  // page.
  const asker = pages()[pages().indexOf(page) - 1]
  if (asker && !asker.vm) kept.set(asker, { [kind]: value })
}

/** Returns what was chosen for the top page before it was built. */
export function pendingResult<K extends Kind>(kind: K): Answers[K] | undefined {
  const page = topPage()
  return page && kept.get(page)?.[kind]
}
