import { db } from '@/config/db'
import type { AnchorRecord } from '@/contract/userlive'

/** Leaves for other pages what they need to know of an anchor. Nothing else of his record is kept on the phone. */
export const keepAnchor = ({ user_id, authentication_at, end_lock_at }: AnchorRecord) =>
  db.set('userliveData', { user_id, authentication_at, end_lock_at })
