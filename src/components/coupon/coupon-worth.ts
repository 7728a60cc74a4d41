import { h } from 'vue'
import { withScreenReaderText } from '@/components/ui/kx-price'

/**
 * Value of a coupon, as returned by `amountText` of `domain/coupon/amount`. Signs and decimals are smaller than the
 * whole number.
 */
export default function CouponWorth({ text }: { text: string }) {
  const [, sign, whole, decimals] = /^(\D*)(\d*)(.*)$/.exec(text)!
  return h(
    'span',
    { class: ['price', { k1: sign && whole!.startsWith('1') }] },
    withScreenReaderText(text, [sign && h('i', sign), whole, decimals && h('small', decimals)]),
  )
}
CouponWorth.props = { text: { type: String, required: true } }
