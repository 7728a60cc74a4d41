import { reactive } from 'vue'
import { systemInfo } from '@/kit/system'
import type { LaunchOptions } from '@/kit/launch'
import type { ShipAddress } from '@/contract/addresses'
import type { UserSetting } from '@/contract/user'
import { isLiveClosed } from './settings'

export interface BarInfo {
  statusBarHeight: number
  titleHeight: number
  naviBarHeight: number
  safeAreaBottom: number
  windowHeight: number
  screenHeight: number
  screenWidth: number
}

const NAVI_BAR = 44

export function measureBars(): BarInfo {
  const { statusBarHeight, safeAreaInsets, windowHeight, screenHeight, screenWidth } = systemInfo()
  return {
    statusBarHeight,
    titleHeight: NAVI_BAR + statusBarHeight,
    naviBarHeight: NAVI_BAR,
    safeAreaBottom: safeAreaInsets.bottom,
    windowHeight,
    screenHeight,
    screenWidth,
  }
}

/**
 * State that all pages share. `src/globals.ts` lists the values that components can read from `this`. Write to this
 * object, so that all pages see the change.
 */
export const shared = reactive({
  $user_setting: null as UserSetting | null,
  $commission_open: false,
  $barInfo: {} as BarInfo,
  $redPoint: { count: 0 },
  isServiceOffline: false,
  /** Values that pages pass to each other. `tabActive`: the main tab page opens the cart if it is `Tab.cart`. */
  $global: { tabActive: -1 } as {
    tabActive: number
    ads?: GuidePicture[]
  },
  /** Set when shared content is about to replace the top page: the guide must then not close by itself. */
  payloadJump: false,
  shareData: null as LaunchOptions | null,
})

export interface GuidePicture {
  url: string
  tempFilePath?: string
}

/** Id of this run in the reports, independent of the login. */
export const session = `${Date.now()}_${Math.floor(Math.random() * 10000)}`

/** Data that all pages share, without reactivity. */
export const globalData = {
  $channel_id: '0',
  $scene: '',
  $scan_scene: '' as '' | 1011,
  $tem_data: {} as {
    food_edit_data?: ShipAddress | null
  },
  operationVideo: false,
  $closeZhiBo: isLiveClosed,
  session,
  refresh: { refresh_fans: false, refresh_user_home: false },
}

export const trail = {
  /** Time that `catchDoubleTap` has saved. Reset when a page is shown. */
  navigateTime: -Infinity,
  isEntry: 1,
  referrer: '',
  newReferrer: '',
}

export function get_channel_id() {
  const own = String(globalData.$channel_id || '0')
  return own !== '0' ? own : shared.shareData?.query.channel_id || '0'
}

export function get_scene() {
  const own = String(globalData.$scene || '')
  return own && own !== '0' ? own : shared.shareData?.query.scene || ''
}
