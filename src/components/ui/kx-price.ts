import { h } from 'vue'
import Digits from './digits'
import { toCents, toShortYuan, toYuan, type Cents, type Yuan } from '@/domain/money'

interface Props {
  /** As the server sends it. */
  yuan?: Yuan
  cents?: Cents
  /** Leaves out decimals that are zero. */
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
  if (was) return h('span', { class: 'was' }, `¥${short ? toShortYuan(cents) : toYuan(cents)}`)
  const [whole, decimals] = toYuan(Math.abs(cents)).split('.') as [string, string]
  const shown = short ? decimals.replace(/0+$/, '') : decimals
  const figures = (text: string) => (live ? h(Digits, { text }) : text)
  // Read out in one piece.
  return h('span', { class: ['price', { k1: whole.startsWith('1') }], role: 'text' }, [
    cents < 0 ? '-' : null,
    h('i', '¥'),
    figures(whole),
    shown ? h('small', ['.', figures(shown)]) : null,
  ])
}
KxPrice.props = { yuan: [Number, String], cents: Number, short: Boolean, was: Boolean, live: Boolean }
