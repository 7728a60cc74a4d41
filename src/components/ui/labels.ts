import { h } from 'vue'

/** A label as the server sends it: `style` names a colour of the tokens. */
export interface Label {
  name: string
  style?: string
}

const COLOURS = 'red pink orange golden blue purple s-purple sandalwood b-red green'.split(' ')

/** The small tags of a goods: 手作, 包邮, 限时购. They stay on one line; what does not fit is left out whole. */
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
