import type { HeldFirstCoupon } from '@/contract/coupon'
import type { ShipAddress } from '@/contract/addresses'
import type { Writing } from '@/domain/content/writing'
import type { StoreRecord } from '@/domain/goods/record'
import type { Invoice } from '@/domain/order/request'
import type { Address } from '@/kit/route'
import { pages, topPage, type Page } from '@/kit/stack'
import { navigateTo } from './navigation'

/** An address as its editor knows it: the region's id is with the server. */
export type NewAddress = Pick<ShipAddress, 'id' | 'area_name' | 'address' | 'name' | 'mobile'>

/** A place on the map, as the map's own page tells it. */
export interface PickedPlace {
  data?: {
    title: string
    location?: { lat: number; lng: number }
    ad_info?: { province: string; city: string; district: string }
  }
}

/** What one page asks another for. */
export interface Answers {
  address: NewAddress
  /** Where a meal is brought to; false: the chosen address was deleted. */
  mealAddress: ShipAddress | false
  place: PickedPlace
  /** Where goods are collected. */
  store: StoreRecord
  /** For the goods of one shop. An empty record stands for no invoice. */
  invoice: { merchant: number; invoice: Invoice }
  /** A first-generation coupon; false for none. */
  coupon: HeldFirstCoupon | false
  /** For the film or the story that is being published. */
  topic: Writing['content_cat'][number]
  goods: Pick<Writing, 'goods_id' | 'selTab'>
}

type Kind = keyof Answers

const questions = new WeakMap<Page, { kind: Kind; take(value: never): void }>()
/** By the pages that will find them. */
const kept = new WeakMap<Page, Partial<Answers>>()

/** Opens a page, for taps, and takes what is chosen there. */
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
 * Hands a choice to whoever asked the page on top for it. Call it before that page goes back, or name the page: what is
 * saved first may be done after somebody has left.
 */
export function returnResult<K extends Kind>(kind: K, value: Answers[K], page = topPage()) {
  const question = page && questions.get(page)
  if (question?.kind === kind) question.take(value as never)
  if (!page || question) return
  // A reload forgets the question, and builds the page that asked only when that is seen again.
  const asker = pages()[pages().indexOf(page) - 1]
  if (asker && !asker.vm) kept.set(asker, { [kind]: value })
}

/** What was chosen for this page before it was built, to begin with. */
export function pendingResult<K extends Kind>(kind: K): Answers[K] | undefined {
  const page = topPage()
  return page && kept.get(page)?.[kind]
}
