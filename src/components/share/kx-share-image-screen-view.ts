import { defineComponent } from 'vue'
import KxSharePoster from './poster/kx-share-poster.vue'

/** Shares a page, and makes a poster with a picture of that page. */
export default defineComponent({
  extends: KxSharePoster,
  props: { kind: { type: String, default: 'page' } },
})
