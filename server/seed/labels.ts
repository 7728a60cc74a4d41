import type { Label } from '../records'

const styles = {
  手作: 'sandalwood',
  柴窑: 'orange',
  包邮: 'blue',
  礼盒装: 'sandalwood',
  限量: 'purple',
  新品: 'green',
  应季: 'orange',
  非遗: 'b-red',
  馆藏联名: 's-purple',
  可题字: 'golden',
  到店取: 'blue',
} as const

export type LabelName = keyof typeof styles

export const labels: Label[] = Object.entries(styles).map(([name, style], n) => ({ id: n + 1, name, style }))

export const labelId = (name: LabelName) => labels.find((label) => label.name === name)!.id
