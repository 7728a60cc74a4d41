import { defineComponent, h, markRaw, type VNode } from 'vue'
import { watchVisibility } from '@/kit/visibility'

/** A row is drawn before it scrolls in, by so many px. */
const AHEAD = 800

/**
 * A row of a long list, which draws its slot. It stays empty until it comes near the screen, and while it is far away
 * it stays as it was: a tap costs a full cart no more than a small one.
 */
export default defineComponent({
  data: () => ({
    isNear: false,
    drawn: markRaw<{ content?: VNode[] }>({}),
    stopWatching: () => {},
  }),
  mounted() {
    const row = this.$el as Element
    // The first screen does not wait for the observer: it would stand empty for a moment.
    this.isNear = row.getBoundingClientRect().top < innerHeight + AHEAD
    this.stopWatching = watchVisibility(row, (isNear) => (this.isNear = isNear), AHEAD)
  },
  beforeUnmount() {
    this.stopWatching()
  },
  render() {
    if (this.isNear) this.drawn.content = this.$slots.default!()
    return h('div', this.drawn.content)
  },
})
