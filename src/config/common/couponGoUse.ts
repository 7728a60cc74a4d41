import { foodHome, goUse, type GoUse, type GoUseCoupon, type GoUsePlace } from '@/domain/coupon/goUse'
import { route } from '@/kit/route'
import { back, pages } from '@/kit/stack'
import { loadForTap } from '@/kit/ui'
import { api } from '../api'
import { db } from '../db'
import { navigateTo } from './navigation'

type Options = Partial<Pick<GoUsePlace, 'canJump' | 'isTile' | 'version'>>

async function fetchFoodHome({ coupon, merchant }: Extract<GoUse, { act: 'ask' }>) {
  const reply = await api.v2coupon_couponinfo({ id: coupon })
  const merchants = (reply && reply.data.merchants) || []
  return foodHome(merchant, merchants.length === 1 && merchants[0]!.is_food2 === 1)
}

/**
 * Opens the page where a coupon can be used, goes back to it or does nothing, as `goUse` decides. Resolves to true if
 * the sheet that shows the coupon has to close.
 */
export async function couponGoUse(
  record: GoUseCoupon,
  { canJump = true, isTile = false, version = '' }: Options = {},
): Promise<boolean> {
  const [top, below] = pages().toReversed()
  const target = goUse(record, { top, below, canJump, isTile, version })
  const use = target.act === 'ask' ? await loadForTap(() => fetchFoodHome(target)) : target
  if (!use) return false
  if (use.act === 'back') back()
  if (use.act === 'open') {
    const { mineId, useCoupon } = use.store ?? {}
    if (mineId) db.set('mineId', mineId)
    if (useCoupon) db.set('useCoupon', useCoupon)
    navigateTo(route(use.path, use.query))
  }
  return use.act === 'close' || use.act === 'open'
}
