import type { UserSetting } from '@/contract/user'

/** Tabs of the main tab page. `discover` is a page of its own. */
export const Tab = { feed: 1, discover: 2, cart: 3, mine: 4, hot: 5, mall: 6 } as const
export type Tab = (typeof Tab)[keyof typeof Tab]

/** A slot of the tab bar has the number of the tab that it opens without a setting. The mall has no slot. */
type Slot = Exclude<Tab, typeof Tab.mall>

export interface BarSlot {
  slot: Slot
  /** Tab or route that the slot opens. */
  target: Tab | string
  /** Pictures from the settings. They include the name of the slot, except the logo. */
  picture: string
  pictureChecked: string
  /** Shown until the picture has loaded. Empty for the logo. */
  icon: string
  name: string
}

/** From left to right. */
const SLOTS = [
  { slot: Tab.feed, key: 'index', name: '首页', icon: 'home' },
  { slot: Tab.discover, key: 'cate', name: '发现', icon: 'compass' },
  { slot: Tab.hot, key: 'home', name: '热门', icon: '' },
  { slot: Tab.cart, key: 'cart', name: '购物车', icon: 'shopping-cart' },
  { slot: Tab.mine, key: 'mine', name: '我的', icon: 'user' },
] as const

/** Names in reports. They differ from those on the page. */
const REPORTED_NAMES = { 1: 'TB首页', 2: 'TB消息', 5: 'TB发现', 3: 'TB购物车', 4: 'TB我的' }

export const slotReport = (slot: Slot, target: Tab | string) => ({
  event: `index_click_Tabbar_${slot}`,
  name: REPORTED_NAMES[slot],
  page: '首页',
  path: String(target),
})

/** Reads a tab or a route. Tabs can be numbers or texts. */
export function readTarget(value: unknown): Tab | string {
  return Object.values(Tab).find((tab) => tab === Number(value)) ?? String(value ?? '')
}

/** The tab that a link opens, and its slot. The mall uses the slot of the home feed. */
export function linkedTab(tabActive: unknown) {
  const value = readTarget(tabActive)
  if (typeof value === 'string' || value === Tab.discover) return
  return { value, num: value === Tab.mall ? Tab.feed : value }
}

export function barSlots(setting: Partial<UserSetting>): BarSlot[] {
  return SLOTS.map(({ key, ...slot }) => ({
    ...slot,
    target: readTarget(setting[`url_app_${key}`] || slot.slot),
    picture: String(setting[`icon_app_${key}`] ?? ''),
    pictureChecked: String(setting[`icon_app_${key}_checked`] ?? ''),
  }))
}
