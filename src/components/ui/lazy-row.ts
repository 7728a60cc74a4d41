import { defineComponent, h, markRaw, onBeforeUnmount, type VNode } from 'vue'
import { measurePosition, watchVisibility } from '@/kit/visibility'

/** Rows are rendered this many px before they scroll into view. */
const RENDER_DISTANCE = 800

/**
 * A row of a long list, whose slot is rendered when it comes near the screen. It does not update while it is far away,
 * so that a tap in a long list is as fast as in a short one.
 */
export default defineComponent({
  data: () => ({
    isNear: false,
    lastRender: markRaw<{ content?: VNode[] }>({}),
  }),
  mounted() {
    const row = this.$el as Element
    // Does not wait for the observer: the first screen would be empty for a moment.
    const [, screenEnd] = measurePosition(row)
    this.isNear = screenEnd > -RENDER_DISTANCE
    onBeforeUnmount(watchVisibility(row, (isNear) => (this.isNear = isNear), RENDER_DISTANCE))
  },
  render() {
    if (this.isNear) this.lastRender.content = this.$slots.default!()
    return h('div', this.lastRender.content)
  },
})
