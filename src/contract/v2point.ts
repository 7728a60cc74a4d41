import { get, post } from './method'

/** The points centre: state, sign-in, sign-in reminder, log, goods detail, exchange. */
export const v2point = {
  'v2point.index': get(),
  'v2point.userpointlog': get(),
  'v2point.detail': get(),
  'v2point.sign': post(),
  'v2point.exchange': post(),
  'v2point.sign_alert': post(),
}
