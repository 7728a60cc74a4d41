/** Short films and picture stories that the feeds show between goods. 1 a film, 2 a story. */
export interface Story {
  id: number
  type: 1 | 2
  title: string
  scene: string
}

export const stories: Story[] = [
  { id: 1, type: 1, title: '一把壶的三十六道工序', scene: 'potter' },
  { id: 2, type: 1, title: '周末去学蓝染', scene: 'dye-yard' },
  { id: 3, type: 2, title: '线装本的第一页', scene: 'threadbook.indigo.bark' },
  {
    id: 4,
    type: 1,
    title: '竹骨纸灯怎么糊？跟着老师傅走一遍',
    scene: 'lantern.night.glow',
  },
  { id: 5, type: 2, title: '在武夷山等一泡岩茶', scene: 'tea-hills' },
  { id: 6, type: 2, title: '给外婆的梳子', scene: 'comb.ochre.wine' },
  { id: 7, type: 1, title: '开窑那天下了雨', scene: 'kiln' },
  { id: 8, type: 2, title: '一张桌子的四个季节', scene: 'branch.porcelain.navy' },
]
