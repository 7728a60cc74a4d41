import { h } from 'vue'
import KxPrice from '@/components/ui/kx-price'
import type { Cents, Yuan } from '@/domain/money'

interface Props {
  word?: string
  cents?: Cents
  yuan?: Yuan
}

/** What is left to pay after coupons, or after a boost: a filled word and its amount in one pill. */
export default function AfterPrice({ word = '券后', ...amount }: Props) {
  return h('span', { class: 'after' }, [h('b', word), h(KxPrice, amount)])
}
AfterPrice.props = { word: String, cents: Number, yuan: [Number, String] }
