import { defineComponent, h, type PropType, type VNode } from 'vue'
import PageWait from './PageWait.vue'
import {
  loadPageCode,
  callHook,
  renderedPages,
  pageCreated,
  pageEntered,
  removeRendered,
  pageMounted,
  topPage,
  type Page,
} from './stack'
import { PAGE } from './whileShown'

const REACH_BOTTOM_DISTANCE = 50
const SLIDE_DURATION = 300
const ENTER_EASING = 'cubic-bezier(0.22, 0.8, 0.3, 1)'
const LEAVE_EASING = 'cubic-bezier(0.5, 0, 0.85, 0.4)'
const OUTSIDE = 'translateX(100%)'
/** Position to which a page moves while another one slides over it. */
const COVERED_POSITION = 'translateX(-20%)'

/** A rendered page. Its outer element contains everything with `position: fixed`, around the scroll area. */
export default defineComponent({
  provide() {
    return { [PAGE as symbol]: this.page }
  },
  props: {
    page: { type: Object as PropType<Page>, required: true },
    /** A covered page is hidden, but keeps its state and scroll position. */
    isCovered: Boolean,
  },
  data: () => ({
    /** Height of the content when `pageReachBottom` was last called; 0 after scrolling away from the end. */
    heightAtEnd: 0,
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
      await this.slide([OUTSIDE, 'none'], ['none', COVERED_POSITION], ENTER_EASING)
      pageEntered(this.page)
    },
    async slideOut() {
      // A page that is still sliding in turns back from its current position.
      const { transform } = getComputedStyle(this.$el)
      const beneath = this.pageBelow()
      const isOpen = transform === 'none'
      const aside = isOpen || !beneath ? COVERED_POSITION : getComputedStyle(beneath).transform
      await this.slide([transform, OUTSIDE], [aside, 'none'], LEAVE_EASING)
      removeRendered(this.page)
    },
    async slide(own: string[], beneath: string[], easing: string) {
      if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
      const options = { duration: SLIDE_DURATION, easing }
      this.pageBelow()?.animate({ transform: beneath }, options)
      const fill = easing === LEAVE_EASING ? 'forwards' : 'none'
      await (this.$el as Element).animate({ transform: own }, { ...options, fill }).finished
    },
    /** Element of the page over which this one slides. */
    pageBelow() {
      const { page } = this
      const lower = renderedPages.filter((one) => one !== page && one.level && one.level <= page.level)
      return lower.sort((a, b) => a.level - b.level).at(-1)?.scroller?.parentElement
    },
    /**
     * Whether the page cannot be tapped or focused. A page that another one covers becomes inert only when that one is
     * open: an earlier change would make the browser update this whole page just when it has to render the next one.
     */
    isInert() {
      const { page } = this
      const top = topPage()
      return !!top && page !== top && (top.phase === 'open' || page.level > top.level)
    },
    handleScroll() {
      const { page } = this
      const scroller = page.scroller
      if (!scroller || this.isCovered) return
      callHook(page, 'pageScroll', { scrollTop: scroller.scrollTop })
      const { scrollHeight } = scroller
      const left = scrollHeight - scroller.clientHeight - scroller.scrollTop
      const isAtEnd = left <= (page.style.reachBottomDistance ?? REACH_BOTTOM_DISTANCE)
      if (isAtEnd && this.heightAtEnd !== scrollHeight) callHook(page, 'pageReachBottom')
      this.heightAtEnd = isAtEnd ? scrollHeight : 0
    },
  },
  render() {
    const { page } = this
    const isInert = this.isInert()
    // Catches the second tap of a double tap, which must not reach the page below.
    const blocksTaps = page.phase === 'leaving'
    return h(
      'section',
      {
        class: ['page', `is-${page.phase}`, { 'is-covered': this.isCovered }],
        style: { zIndex: page.level, background: page.style.background },
        'data-route': page.route,
        inert: isInert && !blocksTaps,
      },
      [
        h(
          'div',
          {
            class: ['page-scroll', { 'is-still': page.style.disableScroll }],
            inert: isInert && blocksTaps,
            ref: (element) => (page.scroller = element as HTMLElement | null),
            onScrollPassive: this.handleScroll,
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
