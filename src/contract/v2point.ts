import { get, post } from './method'

/** The points centre: state, sign-in, sign-in reminder, log, goods detail, exchange. */
export const v2point = {
  'v2point.index': get(),
  'v2point.userpointlog': get(),
  'v2point.detail': get(),
  /** Signs in for today; gives the points that this brought. */
  'v2point.sign': post<object, number>(),
  'v2point.exchange': post(),
  'v2point.sign_alert': post(),
}
