import { jumpHttp } from '@/config/common/picture'
import { savedUser } from '@/config/session'
import { h5Api } from '@/config/settings'
import { MINI_PROGRAM, miniProgramType } from '@/components/share/requests'
import { route } from '@/kit/route'
import type { ShareRequest } from '@/kit/share'

const CARD_WIDTH = 200

/** Address to watch a shared live stream, with the invitation code of a signed-in user. */
export function livePath(id: number | string) {
  const { invitecode, channel_id } = savedUser() ?? {}
  const from = invitecode ? { invitecode, channel_id } : {}
  return route('/pages-live/zhibo/live_player', { isShare: 'true', id, ...from })
}

/** `type` 0: a link, 5: a card of the mini program. */
export function liveCard(
  { id, share_image }: { id: number | string; share_image: string },
  texts: { title: string; summary?: string },
  type: 0 | 5,
): ShareRequest {
  const path = livePath(id)
  const href = h5Api + path
  return {
    provider: 'weixin',
    scene: 'WXSceneSession',
    type,
    href,
    ...texts,
    imageUrl: jumpHttp(share_image, CARD_WIDTH),
    miniProgram: { id: MINI_PROGRAM, path, type: miniProgramType, webUrl: href },
  }
}
