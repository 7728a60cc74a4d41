import { get, post } from './method'
import type { Yuan } from './yuan'

/** A period in which each user can claim one red packet. */
export interface PacketSession {
  id: number
  red_packet_id: number
  act_name: string
  sche_name: string
  /** Unix seconds. */
  start_ts: number
  end_ts: number
  img: string
  /** Page where the red packet can be spent; empty for the main page. */
  href: string
  /** Text with line breaks, or HTML. */
  rule: string
  red_packet_client_type: number
  /** 1: the user has claimed the red packet of this session. `amt` is its amount. */
  is_get?: number
  amt?: Yuan
  /** Picture for the poster. */
  share_img?: string
  wx_share_title?: string
  wx_share_sub_title?: string
  wx_share_img: string
}

export const redpacket = {
  /** At most two sessions that are not over, the earliest first; if there are none, the last session. */
  'redpacket.acts': get<{ id: string }, PacketSession[]>(),
  /** Users who have claimed a red packet in this session. */
  'redpacket.act_sche_get_record': get<{ sche_id: number }, { nickname: string; amt: Yuan }[]>({ none: [] }),
  /** `type`: 1 only increases, 2 only decreases, null both. */
  'redpacket.index': get<
    { page: number; limit: number; type: number | null },
    { remark_str: string; create_at: string; amt: string }[]
  >(),
  /** Amount that expires within three days. */
  'redpacket.expired': get<object, { expired_amt: Yuan }>(),
  /** `vendor`: the channel in the link to the campaign. `expired`: days until the red packet expires. */
  'redpacket.get': post<
    { sche_id: number; red_pck_id: number; vendor?: string },
    { amt: Yuan; expired: number }
  >(),
}
