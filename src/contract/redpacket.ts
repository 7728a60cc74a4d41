import { get, post } from './method'
import type { Yuan } from './yuan'

/** A time in which everybody may claim one packet. */
export interface PacketSession {
  id: number
  red_packet_id: number
  /** The campaign's name, and the session's own. */
  act_name: string
  sche_name: string
  /** Unix seconds. */
  start_ts: number
  end_ts: number
  img: string
  /** Where the packet is spent; empty for the shop's main page. */
  href: string
  /** Plain text. */
  rule: string
  red_packet_client_type: number
  /** 1: the user has claimed this session's packet, which held `amt`. */
  is_get?: number
  amt?: Yuan
  /** Stands on the poster; without it there is none. */
  share_img?: string
  wx_share_title?: string
  wx_share_sub_title?: string
  wx_share_img: string
}

/** Red packets: campaign schedules, claim records, claiming, the user's log, the expired amount. */
export const redpacket = {
  /** The present session, then the next ones. */
  'redpacket.acts': get<{ id: string }, PacketSession[]>(),
  /** Who claimed a packet in this session. */
  'redpacket.act_sche_get_record': get<{ sche_id: number }, { nickname: string; amt: Yuan }[]>({ none: [] }),
  /** `type` null all, 1 received, 2 spent. */
  'redpacket.index': get<
    { page: number; limit: number; type: number | null },
    { remark_str: string; create_at: string; amt: string }[]
  >(),
  /** What runs out within three days. */
  'redpacket.expired': get<object, { expired_amt: Yuan }>(),
  /** `vendor`: the channel that brought the user. `expired`: the days in which the packet has to be spent. */
  'redpacket.get': post<
    { sche_id: number; red_pck_id: number; vendor?: string },
    { amt: Yuan; expired: number }
  >(),
}
