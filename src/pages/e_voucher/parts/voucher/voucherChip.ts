import type { Chip } from '@/components/ui/kx-text.vue'

/** Label before the name of an item that is collected with a code. */
export const voucherChip: Chip = {
  type: 'label',
  text: '核销码',
  b_color: 'var(--c-success)',
  color: '#fff',
  f_size: 20,
  height: 34,
}
