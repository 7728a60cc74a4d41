import { post } from './method'

/** Counts clicks. */
export const gather = {
  'gather.index': post<{ user_id: number; source: number; cl: string; remark: string }>({
    silent: 'always',
  }),
}
