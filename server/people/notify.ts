import { store, type NoticeRecord } from '../store'

type Told = Omit<NoticeRecord, 'id' | 'userId'>

/** Tells a user something. What becomes of his orders is told without it, see `ofOrders`. */
export function notify(userId: number, told: Told) {
  store.notices.push({ id: ++store.lastId, userId, ...told })
}
