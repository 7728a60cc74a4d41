import { post } from './method'

/** Clicks on campaigns. */
export const gather = {
  'gather.index': post<{ user_id: number; source: number; cl: string; remark: string }>({
    silent: 'always',
  }),
}
