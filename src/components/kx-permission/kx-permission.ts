import { defineComponent } from 'vue'

/**
 * Stands before an action that needs a permission of the phone. The phone itself asks when the action runs, so
 * nothing is explained beforehand and the action goes on at once.
 */
export default defineComponent({
  props: {
    title: { type: String, default: '' },
    /** Comma-separated names. */
    permission: { type: String, default: '' },
  },
  emits: { commit: (_event: object) => true },
  methods: {
    showModel(callback = () => {}) {
      this.$emit('commit', {})
      callback()
    },
  },
  render: () => null,
})
