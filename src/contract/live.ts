import { get, post } from './method'

/** Live rooms for viewers (list, state, goods, likes, views, goods clicks, reports, the room lottery) and the merchant anchor's room. */
export const live = {
  'live.goods': get(),
  'live.alive': get(),
  'live.list': get(),
  'live.click': get({ acts: true }),
  'live.draw_state': get(),
  'live.draw': get(),
  'live.start': post(),
  'live.likes': post(),
  'live.complaint': post(),
  'live.view': post(),
  'live.draw_join': post(),
}
