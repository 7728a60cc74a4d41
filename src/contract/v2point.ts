import type { Goods } from './goods'
import { get, post } from './method'
import type { Yuan } from './yuan'

export interface PointTask {
  /** A server can send other types. */
  type: 'app_login' | 'sign' | 'order' | 'comment' | 'share_app' | 'browse_goods'
  name: string
  desc: string
  icon: string
  /** Whether the task is done. */
  status: boolean
  /** Number of order parts to evaluate. */
  count?: number
  /** Content of the share card. */
  config?: Record<`share_app_config_${'title' | 'desc' | 'app_imgurl' | 'jump_url'}`, string>
}

/** An item or a coupon in the list of things to buy with points. */
export interface PointRow {
  id: number
  goods_name: string
  goods_image_url: string
  tags: string
  point: number
  pay: Yuan
  /** 0 shipped as a parcel, 1 a coupon, 2 collected at a store. */
  type: number
  stock: number
}

export interface PointGoods extends Omit<PointRow, 'tags' | 'point'> {
  point?: number
  sub_title: string
  imgs_url: string[]
  imgs: string[]
  stock_desc: string
  /** Maximum per user; 0 for no limit. */
  id_limit: number
  exchange_count: number
  remark?: string
  user_info?: { point: number }
  /** Not an item if `type` is 1. */
  goods_info?: { data?: Goods | null }
}

export interface PointNotice {
  id: number
  title: string
  content: string
}

/** Most missing fields have not changed. */
export interface PointCentre {
  user_info?: { point: number; conti_sign: number; is_sign_alert: number }
  /** False or missing: `conti_sign` is treated as 0. */
  conti_sign_in?: boolean
  is_sign?: { data: { is_sign: boolean } }
  /** Points for each day in a row, from `point1` to `point7`, and the days on which the user has signed in. */
  sign_info?: { data: { config: Record<string, number>; asi?: Record<string, boolean> } }
  tasks?: { data?: PointTask[] }
  range_list?: { range: number; name: string }[]
  /** Points that expire next. */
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

export const v2point = {
  'v2point.index': get<{ page?: number; limit?: number; range?: number }, PointCentre>(),
  /** `sub_type`: 1 only increases, 2 only decreases. */
  'v2point.userpointlog': get<
    { page: number; limit: number; sub_type?: number },
    PointLogRow[],
    { user_info: { point?: number }; expired_point: number }
  >(),
  'v2point.detail': get<{ id: string }, PointGoods>(),
  /** Returns the points for the sign-in. */
  'v2point.sign': post<object, number>(),
  /** `tap_id`: id of the tap, by which the server recognises a repeated request. */
  'v2point.exchange': post<{ id: number; tap_id?: string }>(),
  /** Without `wanted`, the reminder is switched. */
  'v2point.sign_alert': post<{ wanted?: boolean }, unknown, { msg: string }>(),
}
