import { simulateService, openScreen } from './ui'

/** Uses the terms of WeChat's share service. Embedded web pages can send the same record. */
export interface ShareRequest {
  provider: 'weixin'
  /** A chat or the timeline. The service itself misspells the second one. */
  scene: 'WXSceneSession' | 'WXSenceTimeline'
  /** 0: a link, 2: a picture, 5: a mini-program card. */
  type?: 0 | 2 | 5
  href?: string
  title?: string
  summary?: string
  imageUrl?: string
  miniProgram?: { id: string; path: string; type: number; webUrl: string }
}

/** Resolves to false if the user has not shared, for whatever reason. */
export async function share(request: ShareRequest): Promise<boolean> {
  return (await openScreen<boolean>(() => import('./ShareSheet.vue'), { request })) ?? false
}

export interface MiniProgram {
  id: string
  /** 0: released, 2: preview version. */
  type: number
  path: string
}

export async function launchMiniProgram(program: MiniProgram): Promise<boolean> {
  return (await simulateService('打开微信小程序', program, { 已打开: true, 没有安装微信: false })) ?? false
}
