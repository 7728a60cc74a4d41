import { defineComponent, h, type PropType, type VNode } from 'vue'
import PageWait from './PageWait.vue'
import {
  loadPageCode,
  callHook,
  drawnPages,
  pageCreated,
  pageEntered,
  pageLeft,
  pageMounted,
  topPage,
  type Page,
} from './stack'

const REACH_BOTTOM_DISTANCE = 50
const SLIDE = 300
const ARRIVING = 'cubic-bezier(0.22, 0.8, 0.3, 1)'
const LEAVING = 'cubic-bezier(0.5, 0, 0.85, 0.4)'
const OUTSIDE = 'translateX(100%)'
/** The page beneath gives way a little. */
const ASIDE = 'translateX(-20%)'

/** One page of the stack: a box of its own, in which "fixed" things stay, around the page's scroll area. */
export default defineComponent({
  props: {
    page: { type: Object as PropType<Page>, required: true },
    /** Covered pages keep their place and their timers but draw nothing. */
    isCovered: Boolean,
  },
  data: () => ({
    /** Height of the content at whose end the page was told so; 0 while it is not at its end. */
    endedAt: 0,
  }),
  watch: {
    'page.phase': {
      flush: 'post',
      handler(phase: Page['phase']) {
        if (phase === 'entering') void this.slideIn()
        if (phase === 'leaving') void this.slideOut()
      },
    },
  },
  mounted() {
    if (this.page.phase === 'entering') void this.slideIn()
  },
  methods: {
    async slideIn() {
      await this.slide([OUTSIDE, 'none'], ['none', ASIDE], ARRIVING)
      pageEntered(this.page)
    },
    async slideOut() {
      // A page that is still on its way in turns back from where it is.
      const { transform } = getComputedStyle(this.$el)
      const beneath = this.beneath()
      const isOpen = transform === 'none'
      const aside = isOpen || !beneath ? ASIDE : getComputedStyle(beneath).transform
      await this.slide([transform, OUTSIDE], [aside, 'none'], LEAVING)
      pageLeft(this.page)
    },
    async slide(own: string[], beneath: string[], easing: string) {
      if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
      const options = { duration: SLIDE, easing }
      this.beneath()?.animate({ transform: beneath }, options)
      const fill = easing === LEAVING ? 'forwards' : 'none'
      await (this.$el as Element).animate({ transform: own }, { ...options, fill }).finished
    },
    /** The page that this one moves over. */
    beneath() {
      const { page } = this
      const lower = drawnPages.filter((one) => one !== page && one.level && one.level <= page.level)
      return lower.sort((a, b) => a.level - b.level).at(-1)?.scroller?.parentElement
    },
    /**
     * Out of reach beneath another page, once that stands: earlier the browser would go through this whole page just when
     * the next one is to be drawn.
     */
    isInert() {
      const { page } = this
      const top = topPage()
      return !!top && page !== top && (top.phase === 'open' || page.level > top.level)
    },
    scrolled() {
      const { page } = this
      const scroller = page.scroller
      if (!scroller || this.isCovered) return
      callHook(page, 'pageScroll', { scrollTop: scroller.scrollTop })
      const { scrollHeight } = scroller
      const left = scrollHeight - scroller.clientHeight - scroller.scrollTop
      const isAtEnd = left <= (page.style.reachBottomDistance ?? REACH_BOTTOM_DISTANCE)
      if (isAtEnd && this.endedAt !== scrollHeight) callHook(page, 'pageReachBottom')
      this.endedAt = isAtEnd ? scrollHeight : 0
    },
  },
  render() {
    const { page } = this
    const isInert = this.isInert()
    // The second tap of a double tap ends on the page that it closed, not on what comes to light beneath.
    const isShield = page.phase === 'leaving'
    return h(
      'section',
      {
        class: ['page', `is-${page.phase}`, { 'is-covered': this.isCovered }],
        style: { zIndex: page.level, background: page.style.background },
        'data-route': page.route,
        inert: isInert && !isShield,
      },
      [
        h(
          'div',
          {
            class: ['page-scroll', { 'is-still': page.style.disableScroll }],
            inert: isInert && isShield,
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
            : page.phase !== 'waiting'
              ? [h(PageWait, { isBroken: page.isBroken, onRetry: () => void loadPageCode(page) })]
              : [],
        ),
      ],
    )
  },
})
