import { get, post } from './method'

export const weixinshare = {
  'weixinshare.wxminiqrcode': get(),
  /** Returns the signature with which the page at this address can use WeChat's browser functions. */
  'weixinshare.share': post<{ url: string }>(),
}
