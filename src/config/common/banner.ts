import type { BannerTarget } from '@/contract/advert'
import { parseJson } from '@/kit/http'
import { goodsPage, shopPage } from './pages'
import { route } from '@/kit/route'
import { navigateTo } from './navigation'

function slotGameRoute(val: string) {
  if (!val) return route('/topic/lottery/slot_game', { id: 1, code: 0 })
  const game = parseJson(val) as { func_addon_id?: number; func_addon_code?: string } | undefined
  if (!game?.func_addon_id) return null
  return route('/topic/lottery/slot_game', { id: game.func_addon_id, code: game.func_addon_code })
}

export function bannerRoute({ type, val = '', module_id, merchant_id, module }: BannerTarget) {
  const text = String(val)
  switch (type) {
    case 1:
      if (!text.startsWith('http')) return text
      return route('/topic/setting/url_webview', { url: JSON.stringify({ url: text }) })
    case 5:
      return route('/pages/shangpin/shangpin_remen', { id: val, module_id })
    case 6:
      return shopPage(val)
    case 7:
      return route('/pages/shangpin/shangpin_dianpuxinpin', {
        id: merchant_id,
        module: module?.module,
        titleText: module?.name,
      })
    case 8:
      return route('/pages-live/zhibo/live_player', { id: val })
    case 9:
      return '/pages-boost/boost/list'
    case 10:
      return route('/topic/jump', { id: val })
    case 11:
      return slotGameRoute(text)
    case 12:
      return '/pages-boost/spell_group/list'
    default:
      return text && goodsPage(val)
  }
}

export function bannerGoto(item: BannerTarget) {
  const target = bannerRoute(item)
  if (target) navigateTo(target)
}
