import { NoticeGroup } from '../../src/contract/codes'
import { store, type NoticeRecord } from '../store'

type NewNotice = Omit<NoticeRecord, 'id' | 'userId' | 'group'> & { group?: number }

/** Saves a notice, in the group of the system if it names no other. Notices about orders need no record: `orderNotices`. */
export function notify(userId: number, notice: NewNotice) {
  store.notices.push({ id: ++store.lastId, userId, group: NoticeGroup.system, ...notice })
}
