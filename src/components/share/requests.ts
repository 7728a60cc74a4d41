import { apiUrl, h5Api, SHOP_LOGO } from '@/config/settings'
import type { Complaint } from '@/contract/live'
import { route } from '@/kit/route'
import type { ShareRequest } from '@/kit/share'

/** Id of the platform's mini program, and its versions. */
export const MINI_PROGRAM = 'gh_5d8e2f7a9b41'
const RELEASED = 0
const PREVIEW = 2
export const miniProgramType = apiUrl.includes('https') ? RELEASED : PREVIEW

/** A missing or empty title, picture or address has a default. */
export interface SharePayload {
  href?: string
  title?: string
  desc?: string
  imgUrl?: string
  /** Page that a mini-program card opens. */
  wxPath?: string
  hidePyq?: boolean
  /** Adds a button to report the shared content. */
  showJubao?: Complaint
}

export function toShareRequest(payload: SharePayload, scene: ShareRequest['scene']): ShareRequest {
  const href = payload.href || h5Api
  return {
    provider: 'weixin',
    scene,
    type: 0,
    href,
    title: payload.title || '澜禾汇',
    summary: payload.desc || '',
    imageUrl: payload.imgUrl || SHOP_LOGO,
    miniProgram: {
      id: MINI_PROGRAM,
      path: payload.wxPath || '/pages/tab/tab',
      type: miniProgramType,
      webUrl: href,
    },
  }
}

/** Turns a route of the H5 site into a URL. A URL stays as it is. */
export function shareLink(path: string) {
  return /https?:\/\//.test(path) ? path : h5Api + path
}

interface PanelCard {
  title: string
  path: string
  summary: string
  imageUrl: string
  minImageUrl: string
  type: number
}

export type WeChatButton = '微信' | '朋友圈' | '小程序'

export function toPanelRequest(card: PanelCard, button: WeChatButton): ShareRequest {
  const href = shareLink(card.path)
  const { title, summary } = card
  if (button !== '小程序') {
    const scene = button === '微信' ? 'WXSceneSession' : 'WXSenceTimeline'
    const type = card.type as ShareRequest['type']
    return { provider: 'weixin', scene, type, href, title, summary, imageUrl: card.imageUrl }
  }
  return {
    provider: 'weixin',
    scene: 'WXSceneSession',
    type: 5,
    href,
    title,
    summary,
    imageUrl: card.minImageUrl,
    miniProgram: {
      id: MINI_PROGRAM,
      type: href.includes('https://') ? RELEASED : PREVIEW,
      path: route('/pages/webview', { url: JSON.stringify({ url: href }) }),
      webUrl: href,
    },
  }
}
