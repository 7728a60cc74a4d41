import type { HotelRecord, RatePlan, RoomDetails } from '@/contract/hotel'
import type { HotelOrderRequest } from '@/contract/hotelorder'
import { OrderType } from '@/contract/codes'
import { Delivery } from '@/contract/delivery'
import { nightsOf } from './stay'

export interface ChosenPlan extends RatePlan, Pick<RoomDetails, 'goods_info' | 'product_info'> {
  nums: number
  max_nums: number
  start: string
  end: string
  store_hotel: HotelRecord
}

export interface Guest {
  user_name: string
  user_mobile: string
  pre_in_time: string
}

export function findGuestProblem({ user_name, user_mobile, pre_in_time }: Guest): string {
  if (!user_name.trim()) return '请输入入住人'
  if (!/^\d{11}$/.test(user_mobile)) return '请正确输入手机号'
  return pre_in_time ? '' : '请选择预计到店时间'
}

export function bookingRequest(
  plan: ChosenPlan,
  rooms: number,
  guest: Guest,
  merchantId: string,
  init_ts?: number,
): HotelOrderRequest {
  const { start, end, price_rule, room_type_info, store_hotel } = plan
  const product = { is_markup_sku: 0 as const, nums: rooms, product_id: plan.product_info.id }
  const hotel = {
    store_id: store_hotel.store_id,
    rate_code: price_rule.rate_code,
    room_type_code: room_type_info.room_type_code,
    room_nums: rooms,
    room_night: nightsOf(start, end),
    ...guest,
    start,
    end,
  }
  return {
    order_type: OrderType.hotel,
    is_use_red_pck: 0,
    ship_method: Delivery.room,
    platform_coupon_ids: '',
    goodsinfo: {
      0: { coupon_ids: '', memo: '', merchant_id: Number(merchantId), products: { 0: product }, hotel },
    },
    init_ts,
  }
}
