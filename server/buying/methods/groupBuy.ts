import { OrderStatus, OrderType } from '../../../src/contract/codes'
import { timeToDate } from '../../../src/domain/time'
import { refuse, type Handlers } from '../../call'
import { pageOf } from '../../paging'
import { mainSku, yuan } from '../../prices'
import { findTeam, teamStatus } from '../../shop/teams'
import { store } from '../../store'
import { isNewcomer } from '../buyer'
import { wireTeam } from '../kinds/groupBuy'

export const groupBuy: Handlers = {
  'groupbuy.detail'({ list_id }, { user, now }) {
    const team = findTeam(Number(list_id)) ?? refuse('拼团不存在')
    const { id, name, image, ...goods } = store.goods.get(team.goodsId)!
    const since = goods.groupBuy?.newcomersSince
    return {
      id: team.id,
      number: team.number,
      join_number: team.members.length,
      // Only the user's own id: with the others, anybody could find out who has bought the item.
      users: team.members.map(({ avatar, userId }) => ({ id: userId === user?.id ? userId! : 0, avatar })),
      self: user?.id ?? 0,
      oSelf: !user || isNewcomer(user) ? 0 : 1,
      status: teamStatus(team, now),
      start_time: timeToDate(team.from),
      group_buy_expired: team.until - team.from,
      goods_info: {
        id,
        name,
        image,
        price: yuan(mainSku(store.goods.get(id)!).price),
        group_buy_price: yuan(team.price),
        is_new_user: since === undefined ? 0 : 1,
        new_user_reg_date: since ? timeToDate(since, true) : '0000-00-00',
      },
    }
  },

  'user.pintuanrecord'(fields, call) {
    const { id } = call.requireUser()
    const own = store.orders.filter(
      ({ userId, type, paidAt, parts }) =>
        userId === id && type === OrderType.groupBuy && paidAt && !parts[0]!.isDeleted,
    )
    return pageOf(own.toReversed(), fields).map((order) => {
      const { merchantId, lines, status } = order.parts[0]!
      return {
        team_id: order.team!.id,
        order_id: order.id,
        // An order can also be refunded after its team was complete.
        status: status === OrderStatus.closed ? -1 : wireTeam(order, call.now).status,
        ordersubs: {
          merchant_name: store.merchants.get(merchantId)!.name,
          items: lines.map(({ image, name, spec, price, nums }) => ({
            image_url: image,
            name,
            addon: spec,
            price: yuan(price),
            nums,
          })),
        },
      }
    })
  },
}
