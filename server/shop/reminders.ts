import { timeToDate } from '../../src/domain/time'
import { notify } from '../people/notify'
import { runningSeckill } from '../prices'
import { pushTo } from '../sockets/push'
import { store } from '../store'
import { shortName } from './goodsRecords'

/** Notifies users who wanted a reminder that the flash sale of an item has started. */
export function remindOfSales(now: number) {
  const today = timeToDate(now, true)
  for (const reminder of store.reminders) {
    const [user, id, date] = reminder.split(' ')
    const goods = store.goods.get(Number(id))
    if (date! > today || (goods && !runningSeckill(goods, now))) continue
    store.reminders.delete(reminder)
    if (!goods?.onSale) continue
    const notice = {
      title: '限时抢购提醒',
      content: `您设置提醒的“${shortName(goods)}”开抢了，数量有限，先到先得`,
      jump: `/pages/shangpin/shangpin_details?id=${id}`,
    }
    notify(Number(user), { ...notice, code: 'sale_begins', at: now })
    pushTo(Number(user), notice)
  }
}
