import { get, post } from './method'

/** Flash sales: goods by sale date, the sale dates, reminders. */
export const group = {
  'group.getlist': get(),
  'group.gettimelist': get(),
  'group.notice': post(),
}
