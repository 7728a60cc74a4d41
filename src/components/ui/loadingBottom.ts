import { h } from 'vue'

/** The line under a list that has no further page. */
export default function LoadingBottom() {
  return h('div', { class: 'end-line' }, '我是个莫得感情的底线')
}
