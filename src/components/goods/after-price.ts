import { h } from 'vue'
import KxPrice from '@/components/ui/kx-price'
import type { Cents, Yuan } from '@/domain/money'

interface Props {
  word?: string
  cents?: Cents
  yuan?: Yuan
}

/** Price after coupons or after a boost: a filled label and the amount in one pill. */
export default function AfterPrice({ word = '券后', ...amount }: Props) {
  return h('span', { class: 'after' }, [h('b', word), h(KxPrice, amount)])
}
AfterPrice.props = { word: String, cents: Number, yuan: [Number, String] }
