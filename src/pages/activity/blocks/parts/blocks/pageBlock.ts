import { defineComponent, type PropType } from 'vue'
import type { ShownBlock } from '@/domain/blocks'

/** Common part of all blocks of a page: their data, and how they report taps. */
export const pageBlock = defineComponent({
  props: {
    block: { type: Object as PropType<ShownBlock>, required: true },
    s_id: { type: String, required: true },
    page_name: { type: String, required: true },
  },
  methods: {
    reportBlockTap(kind: string, action: string, suffix = '', label?: string) {
      this.$common.report({
        event: `blocks_${kind.startsWith('style12') ? '' : 'click_'}${kind}_A${this.s_id}_R${this.block.id}${suffix}`,
        name: `积木页(${this.page_name})${action}${label ?? this.block.label}`,
        page: '积木页',
      })
    },
  },
})
