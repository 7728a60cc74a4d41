import { h } from 'vue'

/** A label of an item. Without a `style` from `COLOURS`, it has the usual colour. */
export interface Label {
  name: string
  style?: string
}

const COLOURS = 'red pink orange golden blue purple s-purple sandalwood b-red green'.split(' ')

/** The small labels of an item: 手作, 包邮, 限时购. They are on one line; labels that do not fit are left out. */
export default function Labels({ labels }: { labels?: readonly Label[] | null }) {
  if (!labels?.length) return null
  return h(
    'div',
    { class: 'tags labels' },
    labels.map(({ name, style = '' }) =>
      COLOURS.includes(style)
        ? h('span', { class: 'tag server', style: `--l:var(--l-${style})` }, name)
        : h('span', { class: 'tag own' }, name),
    ),
  )
}
Labels.props = ['labels']
