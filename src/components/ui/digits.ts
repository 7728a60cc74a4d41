import { h } from 'vue'

/** Figures that change before one's eyes: only those that are new fade in. */
export default function Digits({ text }: { text: string | number }) {
  const figures = [...String(text)]
  // Counted from the right: a number that grows longer keeps its last figures.
  return h(
    'span',
    figures.map((figure, index) =>
      h('span', { class: 'new-digit', key: `${figures.length - index}${figure}` }, figure),
    ),
  )
}
Digits.props = ['text']
