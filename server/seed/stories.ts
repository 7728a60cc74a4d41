import type { MerchantName } from './merchants'

/** Films and image posts of shops. `type`: 1 for a film, 2 for an image post. */
export interface Story {
  id: number
  type: 1 | 2
  title: string
  scene: string
  by: MerchantName
  topicId: number
  likes: number
}

/** Topics of films and image posts. */
export const topics = [
  { id: 1, name: '在作坊里', scene: 'potters-wheel.mist' },
  { id: 2, name: '周末去哪儿', scene: 'dye-yard' },
  { id: 3, name: '送给谁', scene: 'wrapped-gift.blush.sand' },
]

export const stories: Story[] = [
  { id: 1, type: 1, title: '一把壶的三十六道工序', scene: 'potter', by: 'tingshan', topicId: 1, likes: 1286 },
  { id: 2, type: 1, title: '周末去学蓝染', scene: 'dye-yard', by: 'lanran', topicId: 2, likes: 864 },
  {
    id: 3,
    type: 2,
    title: '线装本的第一页',
    scene: 'threadbook.indigo.bark',
    by: 'dukou',
    topicId: 1,
    likes: 652,
  },
  {
    id: 4,
    type: 1,
    title: '竹骨纸灯怎么糊？跟着老师傅走一遍',
    scene: 'lantern.night.glow',
    by: 'dengxia',
    topicId: 1,
    likes: 2310,
  },
  { id: 5, type: 2, title: '在武夷山等一泡岩茶', scene: 'tea-hills', by: 'yijian', topicId: 2, likes: 978 },
  { id: 6, type: 2, title: '给外婆的梳子', scene: 'comb.ochre.wine', by: 'mushang', topicId: 3, likes: 1742 },
  { id: 7, type: 1, title: '开窑那天下了雨', scene: 'kiln', by: 'tingshan', topicId: 1, likes: 3065 },
  {
    id: 8,
    type: 2,
    title: '一张桌子的四个季节',
    scene: 'branch.porcelain.navy',
    by: 'qiwu',
    topicId: 2,
    likes: 590,
  },
]
