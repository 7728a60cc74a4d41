import { seedUsers } from './seed/users'

export interface User {
  id: number
  mobile: string
  nickname: string
  avatar: string
}

/** Everything the backend knows. It lives in memory and begins anew with each start. */
function fresh() {
  return {
    users: seedUsers(),
    /** Login tokens and the users they stand for. */
    sessions: new Map<string, number>(),
    /** The last code sent to a mobile number. */
    smsCodes: new Map<string, { code: string; until: number }>(),
    uploads: new Map<string, { type: string; content: Buffer }>(),
  }
}

export type Store = ReturnType<typeof fresh>

export let store: Store = fresh()

export function resetStore() {
  store = fresh()
}
