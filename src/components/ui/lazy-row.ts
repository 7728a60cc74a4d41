import { defineComponent, h, markRaw, type VNode } from 'vue'
import { watchVisibility } from '@/kit/visibility'

/** Rows are rendered this many px before they scroll into view. */
const AHEAD = 800

/**
 * A row of a long list, whose slot is rendered when it comes near the screen. It does not update while it is far away,
 * so that a tap in a full cart is as fast as in a small one.
 */
export default defineComponent({
  data: () => ({
    isNear: false,
    drawn: markRaw<{ content?: VNode[] }>({}),
    stopWatching: () => {},
  }),
  mounted() {
    const row = this.$el as Element
    // Does not wait for the observer: the first screen would be empty for a moment.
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
