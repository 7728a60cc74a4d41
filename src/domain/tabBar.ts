import type { UserSetting } from '@/contract/user'

/** What the main tab page can show, and the page that stands for content 2. */
export type Content = 1 | 2 | 3 | 4 | 5 | 6
const CONTENTS: readonly number[] = [1, 2, 3, 4, 5, 6]

export interface BarSlot {
  /** The slots are numbered by their history, not by their place. */
  slot: 1 | 2 | 3 | 4 | 5
  /** A content or a page's route: what the shop says, and as long as it says nothing, what the slot is named for. */
  target: Content | string
  /** The shop's pictures of it, name included. */
  picture: string
  pictureChecked: string
  /** Where the shop sends no picture, or none that can be shown. Without an icon: the shop's mark. */
  icon: string
  name: string
}

/** Left to right. */
const SLOTS = [
  { slot: 1, key: 'index', name: '首页', icon: 'home', usual: 1 },
  { slot: 2, key: 'cate', name: '发现', icon: 'compass', usual: 2 },
  { slot: 5, key: 'home', name: '热门', icon: '', usual: 5 },
  { slot: 3, key: 'cart', name: '购物车', icon: 'shopping-cart', usual: 3 },
  { slot: 4, key: 'mine', name: '我的', icon: 'user', usual: 4 },
] as const

/** Settings and other pages give a content as a number or as its text. */
export function readTarget(value: unknown): Content | string {
  const content = Number(value)
  return CONTENTS.includes(content) ? (content as Content) : String(value ?? '')
}

/** What a link wishes to see on the main tab page, and the slot for it. The mall has none: it goes with the home feed. */
export function linkedContent(tabActive: unknown) {
  const value = readTarget(tabActive)
  if (typeof value === 'string' || value === 2) return
  return { value, num: SLOTS.find(({ usual }) => usual === value)?.slot ?? 1 }
}

export function barSlots(setting: Partial<UserSetting>): BarSlot[] {
  return SLOTS.map(({ key, usual, ...slot }) => ({
    ...slot,
    target: readTarget(setting[`url_app_${key}`] || usual),
    picture: String(setting[`icon_app_${key}`] ?? ''),
    pictureChecked: String(setting[`icon_app_${key}_checked`] ?? ''),
  }))
}
