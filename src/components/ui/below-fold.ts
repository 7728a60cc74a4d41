import { defineComponent } from 'vue'

/** For content that the user has to scroll to: renders its slot after the browser has drawn the first screen. */
export default defineComponent({
  data: () => ({ isDue: false }),
  mounted() {
    requestAnimationFrame(() => setTimeout(() => (this.isDue = true)))
  },
  render() {
    return this.isDue ? this.$slots.default!() : null
  },
})
