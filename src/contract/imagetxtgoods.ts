import { post } from './method'

export interface BoughtGoods {
  id: number
  /** Address of the picture. */
  image_id: string
  name: string
  /** Time of the purchase. */
  ctime: string
}

/** Goods that the user has bought and can link in a film or an image post. */
export const imagetxtgoods = {
  'imagetxtgoods.index': post<{ page: number; limit: number }, BoughtGoods[]>({ asks: true }),
}
