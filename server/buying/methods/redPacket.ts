import { toYuan } from '../../../src/domain/money'
import { timeToDate } from '../../../src/domain/time'
import type { Handlers } from '../../call'
import { store } from '../../store'
import { latestFirst, pageOf } from '../../paging'
import { DAY } from '../../time'
import { amountExpiringBy } from '../redPackets'

const EXPIRING_SOON = 3 * DAY
const MAX_ENTRY_AGE = 365 * DAY

export const redPacket: Handlers = {
  'redpacket.index': (fields, call) => {
    const { id } = call.requireUser()
    const type = Number(fields.type)
    const rows = store.redPacketEntries
      .filter(({ userId, at }) => userId === id && at > call.now - MAX_ENTRY_AGE)
      .filter(({ amount }) => !type || (type === 1) === amount > 0)
      .sort(latestFirst)
    return pageOf(rows, fields).map(({ remark, at, amount }) => ({
      remark_str: remark,
      create_at: timeToDate(at),
      amt: (amount > 0 ? '+' : '') + toYuan(amount),
    }))
  },

  'redpacket.expired': (_fields, call) => ({
    expired_amt: Number(toYuan(amountExpiringBy(call.requireUser(), call.now + EXPIRING_SOON))),
  }),
}
