import type { Chip } from '@/components/ui/kx-text.vue'

/** Stands before goods that are collected with a code. */
export const voucherChip: Chip = {
  type: 'label',
  text: '核销码',
  b_color: 'var(--c-success)',
  color: '#fff',
  f_size: 20,
  height: 34,
}
