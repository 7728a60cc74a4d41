import { defineComponent } from 'vue'
import type { ShownBlock } from '@/domain/blocks'

/** Lets the blocks of a page report taps. */
export const blockTapReports = defineComponent({
  props: {
    s_id: { type: String, required: true },
    page_name: { type: String, required: true },
  },
  methods: {
    reportBlockTap(kind: string, action: string, suffix = '', label?: string) {
      const { block } = this as unknown as { block: ShownBlock }
      this.$common.report({
        event: `blocks_${kind.startsWith('style12') ? '' : 'click_'}${kind}_A${this.s_id}_R${block.id}${suffix}`,
        name: `积木页(${this.page_name})${action}${label ?? block.label}`,
        page: '积木页',
      })
    },
  },
})
