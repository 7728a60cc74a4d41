import { h } from 'vue'

export default function LoadingBottom() {
  return h('div', { class: 'end-line' }, '我是个莫得感情的底线')
}
