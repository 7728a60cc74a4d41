import { formatAddress } from '../../src/domain/live/prize'
import { findAddress, postalAddress } from '../buying/addresses'
import { areaName } from '../buying/regions'
import { refuse, type Handlers } from '../call'
import { latestFirst, pageOf } from '../paging'
import { refuseChange } from '../refuseChange'
import { store } from '../store'
import { livePrizeRow, prizeRow } from './prizes'

export const prizes: Handlers = {
  'user.winnings'(fields, call) {
    const { id } = call.requireUser()
    const own = store.prizes.filter(({ userId }) => userId === id).sort(latestFirst)
    return pageOf(own, fields).map((prize) => prizeRow(prize, call.now))
  },

  'user.set_winning_address'(fields, call) {
    const user = call.requireUser()
    const prize =
      store.prizes.find((one) => one.userId === user.id && one.id === Number(fields.id)) ??
      refuse('奖品不存在')
    if (!prize.goods) refuse('该奖品无需填写地址')
    const entered = postalAddress(findAddress(user, fields.address_id) ?? refuse('请填写收货信息'))
    if (prize.address) refuseChange(prize.address, entered)
    else prize.address = { ...entered, at: call.now }
  },

  'user.live_draw_exchange'(fields, call) {
    const { id } = call.requireUser()
    const own = store.livePrizes.filter(({ userId }) => userId === id)
    return pageOf(own.toReversed(), fields).map((prize) => livePrizeRow(prize, call.now))
  },

  'user.live_draw_operate'(fields, call) {
    const user = call.requireUser()
    const prize =
      store.livePrizes.find((one) => one.userId === user.id && one.id === Number(fields.id)) ??
      refuse('奖品不存在')
    const chosen = findAddress(user, fields.address_id) ?? refuse('请填写收货信息')
    const address = formatAddress({ ...chosen, area_name: areaName(chosen.areaId) })
    if (prize.address) refuseChange(prize, { address })
    else Object.assign(prize, { address, addressAt: call.now })
  },
}
