import { get, post } from './method'

/** WeChat web-share signatures and mini-program codes. */
export const weixinshare = {
  'weixinshare.wxminiqrcode': get(),
  'weixinshare.share': post(),
}
