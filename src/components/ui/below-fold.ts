import { defineComponent } from 'vue'

/** What one has to scroll to: it is drawn once the screen above it has been seen. */
export default defineComponent({
  data: () => ({ isDue: false }),
  mounted() {
    requestAnimationFrame(() => setTimeout(() => (this.isDue = true)))
  },
  render() {
    return this.isDue ? this.$slots.default!() : null
  },
})
