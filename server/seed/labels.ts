import type { Label } from '../records'

const styles = {
  手作: 'sandalwood',
  柴窑: 'orange',
  包邮: 'blue',
  礼盒装: 'sandalwood',
  限量: 'purple',
} as const

export type LabelName = keyof typeof styles

export const labels: Label[] = Object.entries(styles).map(([name, style], n) => ({ id: n + 1, name, style }))

export const labelId = (name: LabelName) => labels.find((label) => label.name === name)!.id
