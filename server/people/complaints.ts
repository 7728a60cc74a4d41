import type { Complaint } from '../../src/contract/live'
import { readText } from '../buying/input'
import { refuse, type Handlers } from '../call'
import { findUser, store } from '../store'

/** Finds what a user reports, by its type. */
const subjects: Record<Complaint['target_type'], (id: number) => unknown> = {
  live: (id) => store.liveRooms.get(id),
  content: (id) => store.contents.get(id),
  topic: (id) => store.topics.get(id),
  person: findUser,
  shop: (id) => store.merchants.get(id),
  chat: (id) => store.merchants.get(id),
}

export const complaints: Handlers = {
  'live.complaint'(fields, { requireUser, now }) {
    const user = requireUser()
    const type = fields.live_id ? 'live' : (fields.target_type ?? '')
    const targetId = Number(fields.live_id || fields.target_id)
    const content = readText(fields.content, 200).trim()
    if (!Object.hasOwn(subjects, type) || !subjects[type as keyof typeof subjects](targetId))
      refuse('举报的内容不存在')
    if (!content) refuse('请输入违规内容')
    store.complaints.push({ userId: user.id, type, targetId, content, at: now })
  },
}
