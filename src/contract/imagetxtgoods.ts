import { post } from './method'

export interface BoughtGoods {
  id: number
  /** The address of its picture. */
  image_id: string
  name: string
  /** When it was bought. */
  ctime: string
}

/** The goods that an image post can link. */
export const imagetxtgoods = {
  'imagetxtgoods.index': post<{ page: number; limit: number }, BoughtGoods[]>({ asks: true }),
}
