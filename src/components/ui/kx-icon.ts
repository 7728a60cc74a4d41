import { h, ref } from 'vue'
import { ICONS } from '@/kit/icons'

const RETRY_DELAY = 2000

/** Number of attempts to load the sprite after the first one has failed. */
const retries = ref(0)
let timer: ReturnType<typeof setTimeout> | undefined

/** Browsers request a missing sprite again only if its address has changed. */
function retry() {
  timer ??= setTimeout(() => {
    timer = undefined
    retries.value++
  }, RETRY_DELAY)
}

/**
 * An icon of the sprite. The name must be written in the source as `name="…"` or `icon: '…'`: the build finds the icons
 * it needs in this way. Size classes: xs, s, l.
 */
export default function KxIcon({ name }: { name: string }) {
  const sprite = retries.value ? `${ICONS}?${retries.value}` : ICONS
  return h('svg', { class: 'ic', 'aria-hidden': 'true' }, [
    h('use', { href: `${sprite}#${name}`, onError: retry }),
  ])
}
KxIcon.props = ['name']
