import type { Goods } from './goods'
import { get, post } from './method'
import type { Yuan } from './yuan'

export interface PointTask {
  /** Any other one leads to the shop. */
  type: 'app_login' | 'sign' | 'order' | 'comment' | 'share_app' | 'browse_goods'
  name: string
  desc: string
  icon: string
  /** Done. */
  status: boolean
  /** Orders that wait to be judged. */
  count?: number
  /** What is shared. */
  config?: Record<`share_app_config_${'title' | 'desc' | 'app_imgurl' | 'jump_url'}`, string>
}

/** What points can be exchanged for, in a list. */
export interface PointRow {
  id: number
  goods_name: string
  goods_image_url: string
  tags: string
  point: number
  pay: Yuan
  /** 0 sent by parcel, 1 a coupon, 2 collected at a store. */
  type: number
  stock: number
}

export interface PointGoods extends Omit<PointRow, 'tags' | 'point'> {
  point?: number
  sub_title: string
  imgs_url: string[]
  imgs: string[]
  stock_desc: string
  /** How often one person may have it; 0 for any number of times. */
  id_limit: number
  exchange_count: number
  remark?: string
  user_info?: { point: number }
  /** What a coupon has here is no goods. */
  goods_info?: { data?: Goods | null }
}

export interface PointNotice {
  id: number
  title: string
  content: string
}

/** What is missing has not changed. */
export interface PointCentre {
  user_info?: { point: number; conti_sign: number; is_sign_alert: number }
  /** False: the row of days is broken. */
  conti_sign_in?: boolean
  is_sign?: { data: { is_sign: boolean } }
  /** What the days of a row bring, from `point1` to `point7`, and the days on which the user signed in. */
  sign_info?: { data: { config: Record<string, number>; asi?: Record<string, boolean> } }
  tasks?: { data?: PointTask[] }
  range_list?: { range: number; name: string }[]
  /** The next points that will be lost. */
  expired?: { total: number; day: string }[]
  alert_message?: { data?: { last_alert_message?: PointNotice } }
  list: PointRow[]
}

export interface PointLogRow {
  remarks: string
  type_name: string
  ctime: string
  num: number
}

/** The points centre: state, sign-in, sign-in reminder, log, goods detail, exchange. */
export const v2point = {
  /** Without fields it is asked for the state of the reminder alone. */
  'v2point.index': get<{ page?: number; limit?: number; range?: number }, PointCentre>(),
  /** `sub_type` 1: what came in, 2: what went out. */
  'v2point.userpointlog': get<
    { page: number; limit: number; sub_type?: number },
    PointLogRow[],
    { user_info: { point?: number }; expired_point: number }
  >(),
  'v2point.detail': get<{ id: string }, PointGoods>(),
  /** Signs in for today; gives the points that this brought. */
  'v2point.sign': post<object, number>(),
  /** `exchange_count`: as the page knows it. Asked for again after a lost answer, it costs nothing. */
  'v2point.exchange': post<{ id: number; exchange_count: number }>(),
  'v2point.sign_alert': post<object, unknown, { msg: string }>(),
}
