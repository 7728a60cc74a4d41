import { h } from 'vue'
import KxIcon from '@/components/ui/kx-icon'

interface Props {
  on?: boolean
  /** Cannot be chosen. */
  disabled?: boolean
}

/** The round mark for choosing. It shows a state and reports taps by the native click; whoever holds it decides. */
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
