import { h, type VNodeArrayChildren } from 'vue'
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
  /** It changes while one looks: its new figures fade in, and it is read out again. */
  live?: boolean
}

/** What is drawn in pieces is read out in one. */
export const withScreenReaderText = (text: string, pieces: VNodeArrayChildren, live?: boolean) => [
  h('span', { class: 'read-out', ...(live && { 'aria-live': 'polite', 'aria-atomic': true }) }, text),
  h('span', { 'aria-hidden': true }, pieces),
]

/**
 * An amount. Size by class: xl, lg, md, sm, xs; colour by `plain` (ink), or inherited inside coupons and bars.
 * A negative amount is a deduction and begins with a minus.
 */
export default function KxPrice({ yuan, cents = toCents(yuan), short, was, live }: Props) {
  const figures = (short ? toShortPrice : toYuan)(Math.abs(cents))
  const sign = cents < 0 ? '-' : ''
  const text = `${sign}¥${figures}`
  if (was) return h('span', { class: 'was' }, withScreenReaderText(`原价${text}`, [text]))
  const [whole, decimals] = figures.split('.') as [string, string?]
  const draw = (text: string) => (live ? h(Digits, { text }) : text)
  return h(
    'span',
    { class: ['price', { k1: whole.startsWith('1') }] },
    withScreenReaderText(
      text,
      [sign, h('i', '¥'), draw(whole), decimals && h('small', ['.', draw(decimals)])],
      live,
    ),
  )
}
KxPrice.props = { yuan: [Number, String], cents: Number, short: Boolean, was: Boolean, live: Boolean }
