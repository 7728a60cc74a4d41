import type { HeldFirstCoupon } from '@/contract/coupon'
import type { ShipAddress } from '@/contract/addresses'
import type { ContentDraft } from '@/domain/content/contentDraft'
import type { DiningOption } from '@/domain/food/diningOptions'
import type { StoreRecord } from '@/domain/goods/record'
import type { Invoice } from '@/domain/order/request'
import type { Address } from '@/kit/route'
import { pages, topPage, type Page } from '@/kit/stack'
import { navigateTo } from './navigation'

export type NewAddress = Pick<ShipAddress, 'id' | 'area_name' | 'address' | 'name' | 'mobile'>

/** A place as the map page returns it. */
export interface PickedPlace {
  data?: {
    title: string
    location?: { lat: number; lng: number }
    ad_info?: { province: string; city: string; district: string }
  }
}

/** Choices that a page can return to a page below it. */
export interface PageResults {
  address: NewAddress
  /** Delivery address of a meal; false if the chosen address was deleted. */
  mealAddress: ShipAddress | false
  /** Number of the table, for the pages of its restaurant; empty for none. */
  table: string
  diningOption: DiningOption
  place: PickedPlace
  /** Store where the goods are collected. */
  store: StoreRecord
  /** Invoice for the goods of one shop. An empty object means no invoice. */
  invoice: { merchant: number; invoice: Invoice }
  /** A first-generation coupon; false for none. */
  coupon: HeldFirstCoupon | false
  /** For the film or image post that is being published. */
  topic: ContentDraft['content_cat'][number]
  goods: Pick<ContentDraft, 'goods_id' | 'selTab'>
}

type Kind = keyof PageResults

const receivers = new WeakMap<Page, { kind: Kind; take(value: never): void }>()
/** Results by the page that will read them. */
const resultsByPage = new WeakMap<Page, Partial<PageResults>>()

/** Opens a page, and passes what the user chooses there to `take`. After a reload, `pendingResult` returns it. */
export function openForResult<K extends Kind, Text extends string>(
  text: Address<Text>,
  kind: K,
  take: (value: PageResults[K]) => void,
) {
  const before = topPage()
  navigateTo(text)
  const openedPage = topPage()
  if (openedPage && openedPage !== before) receivers.set(openedPage, { kind, take })
}

/**
 * Returns a choice to the page that opened `page`, which is the top page by default. Pass it if the user may leave while
 * the choice is being saved.
 */
export function returnResult<K extends Kind>(kind: K, value: PageResults[K], page = topPage()) {
  const receiver = page && receivers.get(page)
  if (receiver?.kind === kind) receiver.take(value as never)
  if (!page || receiver) return
  // After a reload there are no receivers, and a covered page is built only when it is shown again. The result is saved
  // until then.
  const openerPage = pages()[pages().indexOf(page) - 1]
  if (openerPage && !openerPage.vm)
    resultsByPage.set(openerPage, { ...resultsByPage.get(openerPage), [kind]: value })
}

/** Returns what was chosen for the top page before it was built. */
export function pendingResult<K extends Kind>(kind: K): PageResults[K] | undefined {
  const page = topPage()
  return page && resultsByPage.get(page)?.[kind]
}
