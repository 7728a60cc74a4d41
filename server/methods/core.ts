import { Reply, type Handlers } from '../call'

/** What the app asks while it starts. */
export const core: Handlers = {
  'guide.index': () => ({ id: 0, tags: [] }),
  'user.getsetting': (_fields, call) => new Reply({ commission_open: 0, guide_page: '' }, { now: call.now }),
}
