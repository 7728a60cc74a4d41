import { parseRoute } from '@/kit/route'
import { callHook, pages } from '@/kit/stack'
import { openPage } from '../common/navigation'
import { globalData } from '../shared'

const LAUNCH_MARK = 'vomo://extinfoNew'
const CHECK_INTERVAL = 500
const START_PAGES = ['pages/guide/index', 'pages/guide/guide', 'pages/guide/guideNo']

let launchTimer: ReturnType<typeof setInterval> | undefined

/** Opens a page, or reloads its data if it is on top: a push message can be about the page that the user sees. */
function openOrReload(address: string) {
  const top = pages().at(-1)!
  const { route, query } = top
  if (JSON.stringify({ route, query }) === JSON.stringify(parseRoute(address))) callHook(top, 'pageReturn')
  else openPage(address)
}

/** Opens the page of a launch link when the start pages have closed. Another link replaces one that still waits. */
export function jumpLaunchApp(link: string) {
  if (!link.includes(LAUNCH_MARK)) return
  clearInterval(launchTimer)
  launchTimer = setInterval(() => {
    const bottomPage = pages()[0]
    if (!bottomPage || START_PAGES.includes(bottomPage.route)) return
    clearInterval(launchTimer)
    openOrReload(link.replace(LAUNCH_MARK, ''))
  }, CHECK_INTERVAL)
}

// ---- query values, not decoded ----

function parameterPattern(key: string, flags = '') {
  return new RegExp(`([?&])${key.replace(/\W/g, '\\$&')}=([^&#]*)`, flags)
}

export function getQueryString(key: string, url: string) {
  return parameterPattern(key).exec(url)?.[2] ?? ''
}

export function delUrlParams(url: string, key: string) {
  return url.replace('&&', '&').replace(parameterPattern(key, 'g'), (_, mark) => (mark === '?' ? '?' : ''))
}

// ---- scanned codes ----

/** Pages of this app that replace the pages of a mini program. */
const miniProgramPages: Record<string, { path: string; key: string; isShop?: true }> = {
  fsh: { path: '/pages/food/shop_home?s_id=', key: 's_id', isShop: true },
  food_set: { path: '/pages/food/set?aid=', key: 'aid' },
  fdh: { path: '/pages/food/dish_home?s_id=', key: 's_id', isShop: true },
  fixed_set: { path: '/pages/food/fixed_set?fpid=', key: 'fpid' },
  dish_set: { path: '/pages/food/dish_set?aid=', key: 'aid' },
  dish_fixed_set: { path: '/pages/food/dish_fixed_set?fpid=', key: 'fpid' },
  bmm: { path: '/b2b/my_exchange/my_exchange?card=', key: 'card' },
}

export function getMiniJumpPath(link: string) {
  const page = getQueryString('open_wx_mini', link) && miniProgramPages[getQueryString('__p_name', link)]
  if (!page) return ''
  const value = getQueryString(page.key, link)
  if (!page.isShop) return page.path + value
  const table = getQueryString('row_no', link)
  return value && page.path + value + (table && `&row_no=${table}`)
}

/** First-generation food pages, and the pages that replaced them. */
const newerFoodPages = {
  '/pages/food/fixed_set': '/pages/food/dish_fixed_set',
  '/pages/food/set': '/pages/food/dish_set',
  '/pages/food/shop_home': '/pages/food/dish_home',
}
const foodPages = Object.entries(newerFoodPages).flat()

/** Calls back with the current page for a path, and with true if the path named an older one. */
export function change_path_to_dish2(
  path: string,
  done: (path: string, isChanged?: true) => void = () => {},
) {
  const next = Object.entries(newerFoodPages).reduce((text, [old, now]) => text.replace(old, now), path)
  if (next === path) done(path)
  else done(next, true)
}

/** Remembers that a scanned code has opened a food page: later meal orders report that. */
export function scan_scene(path: string) {
  if (foodPages.some((page) => path.includes(page))) globalData.$scan_scene = 1011
}

/** Saves the channel and scene of a scanned link. Values that the link does not have stay. */
export function take_channel_and_scene(text: string) {
  globalData.$channel_id = getQueryString('channel_id', text) || globalData.$channel_id
  globalData.$scene = getQueryString('scene', text) || globalData.$scene
}
