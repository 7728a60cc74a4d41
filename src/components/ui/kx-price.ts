import { h } from 'vue'
import Digits from './digits'
import { toCents, toShortPrice, toYuan, type Cents, type Yuan } from '@/domain/money'

interface Props {
  /** As the server sends it. */
  yuan?: Yuan
  cents?: Cents
  /** Leaves out the decimals of a whole amount. */
  short?: boolean
  /** The struck-through amount beside the real one. */
  was?: boolean
  /** It changes while one looks: its new figures fade in. */
  live?: boolean
}

/**
 * An amount. Size by class: xl, lg, md, sm, xs; colour by `plain` (ink), or inherited inside coupons and bars.
 * A negative amount is a deduction and begins with a minus.
 */
export default function KxPrice({ yuan, cents = toCents(yuan), short, was, live }: Props) {
  const write = short ? toShortPrice : toYuan
  if (was) return h('span', { class: 'was' }, `¥${write(cents)}`)
  const [whole, decimals] = write(Math.abs(cents)).split('.') as [string, string?]
  const figures = (text: string) => (live ? h(Digits, { text }) : text)
  // Read out in one piece.
  return h('span', { class: ['price', { k1: whole.startsWith('1') }], role: 'text' }, [
    cents < 0 ? '-' : null,
    h('i', '¥'),
    figures(whole),
    decimals ? h('small', ['.', figures(decimals)]) : null,
  ])
}
KxPrice.props = { yuan: [Number, String], cents: Number, short: Boolean, was: Boolean, live: Boolean }
