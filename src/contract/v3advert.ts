import { get, post } from './method'

export interface ChangedPolicy {
  id: number
  name: string
  /** 1: user agreement, 2: privacy policy. */
  tp: number
}

export interface PopupAdvert {
  id: number
  /** "policy": changed agreements, in `policy_list`. Any other value: a picture. */
  code: string
  name: string
  img_url?: string
  jump_target?: string
  policy_list?: ChangedPolicy[]
}

/** Popup adverts, and reports of taps on them. */
export const v3advert = {
  'v3advert.getAdvertList': get<{ code: string }, PopupAdvert[] | undefined>({ mayBeEmpty: true }),
  /** `action`: 13 picture tapped, 14 closed, 16 accepted, with the ids of all documents joined by commas. */
  'v3advert.click': post<{ action: number; ad_id: number | string; code: string }>(),
}
