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
 * What lives for one run and is seen by every page. Pages read it through the fields that begin with "$";
 * whoever changes it writes to this record, so that everybody sees the change.
 */
export const shared = reactive({
  $user_setting: null as UserSetting | null,
  $commission_open: false,
  $barInfo: {} as BarInfo,
  $redPoint: { count: 0 },
  /** Nothing gets through to customer service for now. */
  isServiceOffline: false,
  /** Hand-offs between pages. -1: the main tab page keeps its tab. */
  $global: { tabActive: -1 } as {
    tabActive: number
    ads?: GuidePicture[]
  },
  /** A launch link is about to open a content page, so the guide does not leave by itself. */
  payloadJump: false,
  shareData: null as LaunchOptions | null,
})

export interface GuidePicture {
  url: string
  tempFilePath?: string
}

/** Joins the reports of one run. It has nothing to do with the login. */
export const session = `${Date.now()}_${Math.floor(Math.random() * 10000)}`

/** The application's own data, shared by pages of all kinds. */
export const globalData = {
  $channel_id: '0',
  $scene: '',
  $scan_scene: '' as '' | 1011,
  $tem_data: {} as {
    /** The address for meals that its editor is opened with. */
    food_edit_data?: ShipAddress | null
  },
  operationVideo: false,
  $closeZhiBo: isLiveClosed,
  session,
  refresh: { refresh_fans: false, refresh_user_home: false },
}

/** The last tap that opened a page, and where reports say the user came from. */
export const trail = {
  /** When a tap opened a page, until that page or another one is shown. */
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
