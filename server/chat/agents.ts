import { merchantIds, type MerchantName } from '../seed/merchants'
import { store, type Merchant } from '../store'

/** Hours of the day: the first one is included, the second one is not. */
type Hours = [from: number, until: number]

interface Agent {
  name: string
  /** When the agent is there, even if busy; always if missing. */
  hours?: Hours
  busy?: Hours
}

const agents: Partial<Record<MerchantName, Agent>> = {
  tingshan: { name: '小窑' },
  yijian: { name: '阿言', busy: [11, 14] },
  banmu: { name: '云姐', hours: [9, 21] },
  dengxia: { name: '小灯', hours: [16, 24] },
  shixiang: { name: '沉沉', hours: [9, 18] },
}
const byShop = new Map(
  Object.entries(agents).map(([shop, agent]) => [merchantIds[shop as MerchantName], agent]),
)

export const agentOf = ({ id }: Merchant): Agent => byShop.get(id) ?? { name: '小禾' }

export const AWAY = 0
const ONLINE = 1
const BUSY = 2

const isWithin = (hour: number, [from, until]: Hours) => from <= hour && hour < until

export function presenceOf(merchant: Merchant, now: number) {
  if (store.settings.agents !== null) return store.settings.agents
  const { hours = [0, 24], busy = [0, 0] } = agentOf(merchant)
  const hour = new Date(now * 1000).getHours()
  if (!isWithin(hour, hours)) return AWAY
  return isWithin(hour, busy) ? BUSY : ONLINE
}

export function absenceMessage(merchant: Merchant) {
  const { hours } = agentOf(merchant)
  return `客服不在线，已收到您的留言${hours ? `，${hours[0]}:00 上班后回复您` : '，回来后马上回复您'}`
}
