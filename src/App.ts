import { replacePage } from '@/config/common/navigation'
import { storedToken } from '@/config/session'
import { report } from '@/config/common/tracking'
import { db } from '@/config/db'
import { startServiceSocket } from '@/config/serviceSocket'
import { globalData, shared } from '@/config/shared'
import { jumpLaunchApp } from '@/config/tools/links'
import { clearLaunchText, launchText, type Application } from '@/kit/launch'
import { parseRoute, route, type Query } from '@/kit/route'
import { isIos } from '@/kit/system'

const SCANNED_CODE = 1011
/** Milliseconds before shared content opens in place of the top page. */
const CONTENT_DELAY = 1000

/** Milliseconds before the services start that the first page does not need. */
const BACKGROUND_DELAY = 1500
const BACKGROUND_RETRY = 10_000

const installation = () => ({
  androidid: '',
  oaid: '',
  imei: '',
  idfa: '',
  os: isIos() ? 1 : 0,
  mac: '',
  ip: '',
  ua: '',
  conversion: 0,
})

const CLEARED_AT_START = ['mineId', 'config_data', 'liveOpen']

function sharedContentPage({ type, id, name }: Query) {
  if (!id) return null
  switch (type) {
    case 'cover_detail':
      return route('/pages-live/found/cover_detail', { id })
    case 'video_detail':
      return route('/pages-live/zhibo/video_detail', { type: 'videos', isShare: true, id })
    case 'one_page':
      return route('/pages-live/found/one_page', { id, name })
    case 'live_player':
      return route('/pages-live/zhibo/live_player', { type: 'h5', isShare: true, id })
    default:
      return null
  }
}

function openLaunchPage(text: string) {
  if (text.includes('extinfoNew')) return jumpLaunchApp(text.includes('vomo://') ? text : `vomo://${text}`)
  const page = sharedContentPage(parseRoute(text).query)
  if (!page) return
  shared.payloadJump = true
  setTimeout(() => replacePage(page), CONTENT_DELAY)
}

function startBackground() {
  import('./background')
    .then((services) => services.startServices())
    // There may be no network yet.
    .catch(() => setTimeout(startBackground, BACKGROUND_RETRY))
}

export const App: Application = {
  launch(options) {
    if (options.scene === SCANNED_CODE) globalData.$scan_scene = SCANNED_CODE
    if (!db.get('osInfo')) db.set('osInfo', installation())
    if (storedToken()) {
      const extra = { login_type: 0, is_entry: 2 }
      report({ event: 'user_login', type: 'login', name: '已登录用户打开应用', more: extra })
    }
    shared.shareData = options
    CLEARED_AT_START.forEach(db.del)
    startServiceSocket()
    setTimeout(startBackground, BACKGROUND_DELAY)
  },

  show() {
    openLaunchPage(launchText())
  },

  hide: clearLaunchText,
}
