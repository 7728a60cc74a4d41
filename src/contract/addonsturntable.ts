import { get, post } from './method'

/** The slot-game lottery of campaigns: its state and awards, one draw, extra draws after a share. */
export const addonsturntable = {
  'addonsturntable.index': get(),
  'addonsturntable.share': get({ acts: true }),
  'addonsturntable.do': post(),
}
