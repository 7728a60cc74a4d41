import { get, post } from './method'

export const weixinshare = {
  'weixinshare.wxminiqrcode': get(),
  /**
   * Requests the signature with which the page at this address can use WeChat's browser functions. The trial backend
   * sends none.
   */
  'weixinshare.share': post<{ url: string }>(),
}
