import { defineComponent, h, type PropType, type VNode } from 'vue'
import { callHook, pageCreated, pageEntered, pageLeft, pageMounted, topPage, type Page } from './stack'

const REACH_BOTTOM_DISTANCE = 50

/** One page of the stack: a box of its own, in which "fixed" things stay, around the page's scroll area. */
export default defineComponent({
  props: {
    page: { type: Object as PropType<Page>, required: true },
    /** Covered pages keep their place and their timers but draw nothing. */
    isCovered: Boolean,
    level: { type: Number, required: true },
  },
  created() {
    this.isAtEnd = false
  },
  methods: {
    scrolled() {
      const { page } = this
      const scroller = page.scroller
      if (!scroller || this.isCovered) return
      callHook(page, 'pageScroll', { scrollTop: scroller.scrollTop })
      const left = scroller.scrollHeight - scroller.clientHeight - scroller.scrollTop
      const isAtEnd = left <= (page.style.reachBottomDistance ?? REACH_BOTTOM_DISTANCE)
      if (isAtEnd && !this.isAtEnd) callHook(page, 'pageReachBottom')
      this.isAtEnd = isAtEnd
    },
    animationEnded(event: AnimationEvent) {
      if (event.target !== event.currentTarget) return
      if (this.page.phase === 'leaving') pageLeft(this.page)
      else pageEntered(this.page)
    },
  },
  render() {
    const { page } = this
    return h(
      'section',
      {
        class: ['page', `is-${page.phase}`, { 'is-covered': this.isCovered }],
        style: { zIndex: this.level, background: page.style.background },
        'data-route': page.route,
        inert: page !== topPage(),
        onAnimationend: this.animationEnded,
      },
      [
        h(
          'div',
          {
            class: ['page-scroll', { 'is-still': page.style.disableScroll }],
            ref: (element) => (page.scroller = element as HTMLElement | null),
            onScrollPassive: this.scrolled,
          },
          page.component
            ? [
                h(page.component, {
                  onVnodeBeforeMount: (vnode: VNode) => pageCreated(page, vnode.component!.proxy!),
                  onVnodeMounted: () => pageMounted(page),
                }),
              ]
            : [],
        ),
      ],
    )
  },
})

declare module 'vue' {
  interface ComponentCustomProperties {
    /** PageFrame's own, not shown by anything. */
    isAtEnd?: boolean
  }
}
