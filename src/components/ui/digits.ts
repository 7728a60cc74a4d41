import { h } from 'vue'

/** A number that changes while the user looks at it: only the digits that are new fade in. */
export default function Digits({ text }: { text: string | number }) {
  const figures = [...String(text)]
  // Counted from the right, so that the last digits stay when the number gets longer.
  return h(
    'span',
    figures.map((figure, index) =>
      h('span', { class: 'new-digit', key: `${figures.length - index}${figure}` }, figure),
    ),
  )
}
Digits.props = ['text']
