import { get, post } from './method'

/** WeChat web-share signatures and mini-program codes. */
export const weixinshare = {
  'weixinshare.wxminiqrcode': get(),
  /** Lets the page at this address use what WeChat's browser offers. */
  'weixinshare.share': post<{ url: string }>(),
}
