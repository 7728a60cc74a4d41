import { post } from './method'

/** Marketing gather records. */
export const gather = {
  'gather.index': post<{ user_id: number; source: number; cl: string; remark: string }>({
    silent: 'always',
  }),
}
