import { h, type VNodeArrayChildren } from 'vue'
import Digits from './digits'
import { toCents, toShortPrice, toYuan, type Cents, type Yuan } from '@/domain/money'

interface Props {
  yuan?: Yuan
  cents?: Cents
  /** Leaves out the decimals of a whole amount. */
  short?: boolean
  /** A price for comparison, struck through. */
  was?: boolean
  /** The amount changes while it is visible: new digits fade in, and screen readers read it again. */
  live?: boolean
}

/** Screen readers read `text`; the styled `pieces` are hidden from them. */
export const withScreenReaderText = (text: string, pieces: VNodeArrayChildren, live?: boolean) => [
  h('span', { class: 'read-out', ...(live && { 'aria-live': 'polite', 'aria-atomic': true }) }, text),
  h('span', { 'aria-hidden': true }, pieces),
]

/**
 * An amount. CSS classes set the size (xl, lg, md, sm, xs) and the colour (`plain` for the usual text colour). A
 * negative amount is a deduction and begins with a minus.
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
