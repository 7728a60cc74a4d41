import { get, post } from './method'

/** Friend boost: boost goods, the user's boosts, starting, detail, helping a friend, the activity, order and goods checks, cancelling. */
export const helpingactivities = {
  'helpingactivities.goods_index': get(),
  'helpingactivities.index': get(),
  'helpingactivities.activity': get(),
  'helpingactivities.check_order': get(),
  'helpingactivities.check_goods': get({ debounce: 1500, refusable: true }),
  'helpingactivities.launch': post<{ activity_id: number; goods_id: number }, { id: number }>(),
  'helpingactivities.detail': post(),
  'helpingactivities.help': post(),
  'helpingactivities.cancel': post(),
}
