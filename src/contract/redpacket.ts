import { get, post } from './method'

/** Red packets: campaign schedules, claim records, claiming, the user's log, the expired amount. */
export const redpacket = {
  'redpacket.acts': get(),
  'redpacket.act_sche_get_record': get(),
  /** `type` null all, 1 received, 2 spent. */
  'redpacket.index': get<
    { page: number; limit: number; type: number | null },
    { remark_str: string; create_at: string; amt: string }[]
  >(),
  /** What runs out within three days. */
  'redpacket.expired': get<object, { expired_amt: number }>(),
  'redpacket.get': post(),
}
