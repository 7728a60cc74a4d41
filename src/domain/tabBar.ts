import type { UserSetting } from '@/contract/user'

/** Contents of the main tab page. Content 2 is a page of its own. */
export type Content = 1 | 2 | 3 | 4 | 5 | 6
const CONTENTS: readonly number[] = [1, 2, 3, 4, 5, 6]

export interface BarSlot {
  /** The number of a slot does not depend on its position. */
  slot: 1 | 2 | 3 | 4 | 5
  /** Content or route that the slot opens, from the settings. Without a setting the slot has its own content. */
  target: Content | string
  /** Pictures from the settings. They include the name of the slot, except the logo. */
  picture: string
  pictureChecked: string
  /** Shown until the picture has loaded. Empty for the logo. */
  icon: string
  name: string
}

/** From left to right. */
const SLOTS = [
  { slot: 1, key: 'index', name: '首页', icon: 'home', usual: 1 },
  { slot: 2, key: 'cate', name: '发现', icon: 'compass', usual: 2 },
  { slot: 5, key: 'home', name: '热门', icon: '', usual: 5 },
  { slot: 3, key: 'cart', name: '购物车', icon: 'shopping-cart', usual: 3 },
  { slot: 4, key: 'mine', name: '我的', icon: 'user', usual: 4 },
] as const

/** Reads a content or a route. Contents can be numbers or texts. */
export function readTarget(value: unknown): Content | string {
  const content = Number(value)
  return CONTENTS.includes(content) ? (content as Content) : String(value ?? '')
}

/**
 * Content of the main tab page that a link opens, and its slot. The mall has no slot of its own and uses that of the
 * home feed.
 */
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
