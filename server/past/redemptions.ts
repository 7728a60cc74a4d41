/*
 * Redeems a gift code for user 16 and orders goods with it a minute later. `orderGoods` needs the
 * `sign` that `redeem` returns, which fixes their order.
 */
import { orderGoods, redeem } from '../cards/codes'
import { findUser, store } from '../store'
import { MINUTE, daysAgo } from '../time'

const USER_ID = 16
const CODE = 'LH2509180325'

/** Seeds a card that was redeemed for goods. */
export function seedRedemptions(now: number) {
  const user = findUser(USER_ID)!
  const at = daysAgo(now, 9)
  const { sign } = redeem(store.giftCodes.get(CODE)!, user, at)
  const address = store.addresses.find(({ userId }) => userId === USER_ID)!
  orderGoods({ code: CODE, sign, address_id: address.id }, user, at + MINUTE)
}
