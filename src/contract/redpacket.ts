import { get, post } from './method'

/** Red packets: campaign schedules, claim records, claiming, the user's log, the expired amount. */
export const redpacket = {
  'redpacket.acts': get(),
  'redpacket.act_sche_get_record': get(),
  'redpacket.index': get(),
  'redpacket.expired': get(),
  'redpacket.get': post(),
}
