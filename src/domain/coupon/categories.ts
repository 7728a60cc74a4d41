import type { DataOf } from '@/contract'

type Category = DataOf<'v2coupon.getAvailableCatesRange'>[number]

export type CouponCategory = Category & { children: Category[] }
