import { common } from '@/config/common'
import { ownH5Origins } from '@/config/settings'
import { shared } from '@/config/shared'
import { tools } from '@/config/tools'
import { addToLaunchQuery } from '@/kit/launch'
import { webUrl } from '@/kit/web'

/** Milliseconds before the scanned page opens: the screen of the scanner has to close first. */
const SCANNER_CLOSE_DELAY = 500

/** Returns the page of the app for a scanned text, or an empty text if it is not an address of our site. */
export function scannedRoute(text: string) {
  const url = webUrl(text)
  if (!url || !ownH5Origins.includes(url.origin)) return ''
  // The QR code for invitations links to the root of the site, which is the main page of the app.
  const path = url.pathname === '/' ? '/pages/tab/tab' : url.pathname
  return tools.getMiniJumpPath(text) || path + url.search
}

/** Saves the code for a login: if that creates an account, the friend with this code is its inviter. */
function saveInviteCode(invitecode: string) {
  if (!invitecode) return
  addToLaunchQuery('invitecode', invitecode)
  shared.shareData = { ...shared.shareData, query: { ...shared.shareData?.query, invitecode } }
}

function openScanned(text: string) {
  const page = scannedRoute(text)
  if (!page) return common.errorToShow('请扫描澜禾汇平台二维码')
  saveInviteCode(tools.getQueryString('invitecode', page))
  tools.scan_scene(page)
  tools.change_path_to_dish2(page, common.navigateTo)
}

export function scanFromHome() {
  common.report({ event: 'click_home_scan', name: '扫码', page: '首页' })
  gotoScanCode()
}

export function gotoScanCode() {
  void tools.scanQRCode(0, ({ result }) => setTimeout(() => openScanned(result), SCANNER_CLOSE_DELAY))
}

export function goto_signin() {
  common.report({ event: 'click_home_signin', name: '签到', page: '首页' })
  common.navigateTo('/pages-live/integral/integral')
}
