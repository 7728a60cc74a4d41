import { get, post } from './method'
import type { Yuan } from './yuan'

/** Item in each delivery of a subscription card. */
export interface CardGoods {
  goods_image_url: string
  goods_name: string
  product_spes_desc: string
  product_price: Yuan
  nums: number
}

interface CardInfo {
  card_name: string
  /** Number of deliveries. */
  round: number
}

/** A subscription card with a correct password. `sign` identifies it for the activation. */
export interface OpenedCard {
  sign: string
  card_info: CardInfo
  goods_info: CardGoods[]
}

/** A subscription card that the user has activated. */
export interface UserCard {
  id: number
  card: string
  card_name: string
  round: number
  round_done: number
  /** 4 in use, 3 paused, 2 ended. */
  round_status: number
  round_status_txt: string
}

export interface CardRound {
  round?: number
  /** Planned date of the delivery. */
  round_time?: string
  status_txt?: string
  /** Missing or empty until the order exists. */
  order_id?: string
  merchant_id: number
}

export interface CardDetail {
  card_info?: CardInfo
  user_card_info: {
    card: string
    round_day: number
    round_status_txt: string
    full_address: string
    ship_name: string
    ship_mobile: string
    exchange_time: string
  }
  user_card_round: CardRound[]
  goods?: CardGoods[]
}

/** Number and password of a card. */
export interface CardKeys {
  code: string
  pwd: string
}

interface Activation {
  code: string
  sign: string
  /** YYYY-MM-DD */
  first_day: string
  /** 1 to 28. */
  round_day: number
  uship_id: number
}

/** Subscription cards. */
export const card = {
  'card.my_exchange': get<{ page: number; limit: number; round_status?: number }, { list: UserCard[] }>(),
  'card.detail': get<{ id: number | string }, CardDetail>(),
  'card.index': post<CardKeys, OpenedCard>(),
  'card.confirm': post<Activation, null>({ acts: true }),
}
