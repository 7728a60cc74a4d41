import { get } from './method'
import type { Yuan } from './yuan'

export interface TeamDetails {
  id: number
  /** Team size, and number of members who have paid. */
  number: number
  join_number: number
  users: { id: number; avatar: string }[]
  /** Id of the current user; 0 or empty for a guest. */
  self: number | ''
  /** Any value but 0: the user cannot join a team for new users. */
  oSelf: number
  /** 1 incomplete, 2 complete, -1 expired. */
  status: number
  /** Local "YYYY-MM-DD HH:MM:SS", and the seconds from then until the team expires. */
  start_time: string
  group_buy_expired: number
  goods_info: {
    id: number
    name: string
    image: string
    /** Normal price. */
    price: Yuan
    group_buy_price: Yuan
    /** 1: only new users may join. */
    is_new_user: 0 | 1
    /** Users who registered before this date do not count as new; "0000-00-00" for no such date. */
    new_user_reg_date: string
  }
}

export const groupbuy = {
  'groupbuy.detail': get<{ list_id: number | string }, TeamDetails>(),
}
