import { store, type NoticeRecord } from '../store'

type NewNotice = Omit<NoticeRecord, 'id' | 'userId'>

/** Saves a notice for a user. Most notices about orders are not saved, see `orderNotices`. */
export function notify(userId: number, notice: NewNotice) {
  store.notices.push({ id: ++store.lastId, userId, ...notice })
}
