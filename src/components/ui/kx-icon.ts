import { h } from 'vue'
import { ICONS } from '@/kit/icons'

/**
 * A line icon of the sprite. The name must be written in the source as `name="…"` or `icon: '…'`: the build finds the
 * icons it needs in this way. Size classes: xs, s, l.
 */
export default function KxIcon({ name }: { name: string }) {
  return h('svg', { class: 'ic', 'aria-hidden': 'true' }, [h('use', { href: `${ICONS}#${name}` })])
}
KxIcon.props = ['name']
