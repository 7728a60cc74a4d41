import { h } from 'vue'
import KxIcon from '@/components/ui/kx-icon'

interface Props {
  on?: boolean
  disabled?: boolean
}

/** A round check box. It only shows `on`; taps are handled outside. */
export default function CheckMark({ on, disabled }: Props) {
  return h(
    'button',
    {
      class: ['check', { on: on && !disabled, no: disabled }],
      role: 'checkbox',
      'aria-checked': Boolean(on),
      disabled,
    },
    h(KxIcon, { name: 'check' }),
  )
}
CheckMark.props = { on: Boolean, disabled: Boolean }
