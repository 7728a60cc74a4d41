import type { CategoryName } from './categories'
import type { MerchantName } from './merchants'

/** Goods gathered by where they belong: rooms of a home, and the places that shops come from. */
export interface Place {
  id: number
  parentId: number
  name: string
  brief: string
  /** What it gathers, by category or by shop. */
  categories?: CategoryName[]
  merchants?: MerchantName[]
}

export const places: Place[] = [
  { id: 10, parentId: 0, name: '住在家里', brief: '一间一间，慢慢布置' },
  { id: 11, parentId: 10, name: '茶室', brief: '坐下来，水就开了', categories: ['茶壶', '茶杯', '盖碗', '茶叶', '挂轴'] }, // prettier-ignore
  { id: 12, parentId: 10, name: '书房', brief: '灯下的半张桌子', categories: ['手帐本册', '笔墨', '画册', '书签', '灯'] }, // prettier-ignore
  { id: 13, parentId: 10, name: '卧室', brief: '留一点香，留一点光', categories: ['香氛', '软装', '灯'] },
  { id: 14, parentId: 10, name: '餐桌', brief: '好好吃饭', categories: ['碗碟', '糕点', '糖与蜜'] },
  {
    id: 21,
    parentId: 0,
    name: '江南',
    brief: '瓷、丝与一场小雨',
    merchants: ['tingshan', 'banmu', 'shixiang'],
  },
  {
    id: 22,
    parentId: 0,
    name: '巴蜀',
    brief: '竹子多的地方，手都巧',
    merchants: ['dengxia', 'zhuli', 'chunshan'],
  },
  { id: 23, parentId: 0, name: '澜园', brief: '一座园子的小铺与教室', merchants: ['lanyuan', 'jiaoshi'] },
]
