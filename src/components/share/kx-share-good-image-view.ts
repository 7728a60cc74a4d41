import { defineComponent } from 'vue'
import KxSharePoster from './poster/kx-share-poster.vue'

/** Shares an item, and makes a poster of it. */
export default defineComponent({
  extends: KxSharePoster,
  props: { kind: { type: String, default: 'goods' } },
})
