import { h5Api } from '@/config/settings'

/** What every poster is given: the card of its panels, the link, and the two lines beside the code. */
export const posterProps = {
  wx_share_title: { type: String, default: '' },
  wx_share_sub_title: { type: String, default: '' },
  wx_share_img: { type: String, default: '' },
  /** The link that is shared, copied and encoded. */
  wx_url: { type: String, default: h5Api },
}
