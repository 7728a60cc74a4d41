import { formatAddress } from '../../src/domain/live/prize'
import { postalAddress } from '../buying/kinds/draft'
import { areaName } from '../buying/regions'
import { refuse, type Handlers } from '../call'
import { isRepeated } from '../enteredOnce'
import { pageOf } from '../paging'
import { store } from '../store'
import { livePrizeRow, prizeRow } from './prizes'

export const prizes: Handlers = {
  'user.winnings'(fields, call) {
    const { id } = call.requireUser()
    const own = store.prizes.filter(({ userId }) => userId === id).sort((one, other) => other.at - one.at)
    return pageOf(own, fields).map((prize) => prizeRow(prize, call.now))
  },

  'user.set_winning_address'(fields, call) {
    const { id: userId } = call.requireUser()
    const prize =
      store.prizes.find((one) => one.userId === userId && one.id === Number(fields.id)) ??
      refuse('奖品不存在')
    if (!prize.goods) refuse('该奖品无需填写地址')
    const address =
      store.addresses.find((one) => one.userId === userId && one.id === Number(fields.address_id)) ??
      refuse('请填写收货信息')
    if (isRepeated(prize.address, postalAddress(address))) return null
    prize.address = { ...postalAddress(address), at: call.now }
    return null
  },

  'user.live_draw_exchange'(fields, call) {
    const { id } = call.requireUser()
    const own = store.livePrizes.filter(({ userId }) => userId === id)
    return pageOf(own.toReversed(), fields).map((prize) => livePrizeRow(prize, call.now))
  },

  'user.live_draw_operate'(fields, call) {
    const { id: userId } = call.requireUser()
    const prize =
      store.livePrizes.find((one) => one.userId === userId && one.id === Number(fields.id)) ??
      refuse('奖品不存在')
    const { name, mobile, areaId, address } =
      store.addresses.find((one) => one.userId === userId && one.id === Number(fields.address_id)) ??
      refuse('请填写收货信息')
    const addressText = formatAddress({ name, mobile, area_name: areaName(areaId), address })
    const entered = { address: addressText }
    if (isRepeated(prize.address ? prize : null, entered)) return null
    Object.assign(prize, entered, { addressAt: call.now })
    return null
  },
}
