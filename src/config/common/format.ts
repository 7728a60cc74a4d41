import { storedToken } from '../session'
import { helpCode } from '@/domain/proof'
import { RESIZE } from '@/domain/picture'

export { channelArray } from '@/domain/channel'
export { jumpHttp } from './picture'
export { countFloat, PrefixInteger, toDecimal2, toFixedFunc } from '@/domain/number'
export { getRandomColor, isPhoneNumber } from '@/domain/text'
export { timeToDate, timeToDateObj } from '@/domain/time'

const SHARE_SIZES = { mini: '500/crop,x_0,y_0,w_500,h_400', h5: '150', plain: '500' }

/** The picture in the size that a share card of this kind shows. */
export function shareImg(url: string, kind: keyof typeof SHARE_SIZES = 'mini') {
  return url && url.split('?x-oss-process=image')[0] + RESIZE + SHARE_SIZES[kind]
}

/** Proof that goes with a friend-boost help request. */
export function reverseStr(digest: (text: string) => string) {
  const now_time = Date.now()
  return { code: helpCode(storedToken(), now_time, digest), now_time }
}
