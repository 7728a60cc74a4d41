import { defineComponent } from 'vue'
import KxSharePoster from './poster/kx-share-poster.vue'

/** Shares a link, and makes a poster with one of the given pictures. */
export default defineComponent({
  extends: KxSharePoster,
  props: { kind: { type: String, default: 'invitation' } },
})
