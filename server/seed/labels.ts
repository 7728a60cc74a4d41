import type { Label } from '../records'

/** Both colours are easy to read on a light background of the same colour. */
const styles = {
  手作: 'b-red',
  柴窑: 'b-red',
  包邮: 's-purple',
  礼盒装: 'b-red',
  限量: 's-purple',
  新品: 's-purple',
  应季: 'b-red',
  非遗: 'b-red',
  馆藏联名: 's-purple',
  可定制: 'b-red',
  到店取: 's-purple',
  到店用: 's-purple',
} as const

export type LabelName = keyof typeof styles

export const labels: Label[] = Object.entries(styles).map(([name, style], n) => ({ id: n + 1, name, style }))

export const labelId = (name: LabelName) => labels.find((label) => label.name === name)!.id
