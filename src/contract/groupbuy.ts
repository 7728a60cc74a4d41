import { get } from './method'
import type { Yuan } from './yuan'

/** People who buy a goods together, as one of them or a guest sees them. */
export interface TeamDetails {
  id: number
  /** How many it takes, and how many have paid. */
  number: number
  join_number: number
  users: { id: number; avatar: string }[]
  /** The user who asks; 0 or empty for a guest. */
  self: number | ''
  /** 0: may join a team for newcomers. */
  oSelf: number
  /** 1 open, 2 complete, -1 out of time. */
  status: number
  /** Local "YYYY-MM-DD HH:MM:SS", and the seconds a team has from then on. */
  start_time: string
  group_buy_expired: number
  goods_info: {
    id: number
    name: string
    image: string
    /** Bought alone. */
    price: Yuan
    group_buy_price: Yuan
    /** 1: only newcomers may join. */
    is_new_user: 0 | 1
    /** Since when one has to have an account for that; "0000-00-00" for whenever. */
    new_user_reg_date: string
  }
}

/** One group-buy team. */
export const groupbuy = {
  'groupbuy.detail': get<{ list_id: number | string }, TeamDetails>(),
}
