import { defineComponent, type ComponentPublicInstance } from 'vue'
import type { Query } from '@/kit/route'
import { back, pages, scrollPageTo } from '@/kit/stack'
import { tappedCard } from '@/kit/tappedCard'
import type Gallery from './gallery.vue'
import type SectionBar from './section-bar.vue'

/**
 * Common part of pages that sell one item. They need the refs `gallery` and `bar`; `section1` and `section2` are for
 * the second and the third section of the bar, if there are any.
 */
export default defineComponent({
  data: () => ({
    query: {} as Query,
    tapped: tappedCard(),
    isFailed: false,
    /** Index of the visible section. */
    section: 0,
  }),
  pageHide() {
    this.gallery()?.stopVideo()
  },
  pageScroll({ scrollTop }) {
    this.gallery()?.handleScroll(scrollTop)
    this.section = [2, 1].find((section) => this.sectionTop(section) <= scrollTop + 1) ?? 0
  },
  methods: {
    /** `sku`: the one that was selected before, if any. */
    async fetchGoods(sku?: number) {
      this.isFailed = false
      void this.$api.user_getsetting()
      const { id = '', product_id } = this.query
      const reply = await this.$api.goods_appgetdetial({ id, product_id: sku || product_id || undefined })
      this.isFailed = !reply
      return reply && reply.data
    },
    gallery() {
      return this.$ref<typeof Gallery>('gallery')
    },
    /** Scroll position at which a section begins below the top bar. */
    sectionTop(section: number) {
      const part = this.$ref<ComponentPublicInstance | HTMLElement>(`section${section}`)
      if (!part) return section && Infinity
      const { offsetTop } = '$el' in part ? (part.$el as HTMLElement) : part
      return offsetTop - this.$ref<typeof SectionBar>('bar')!.$el.offsetHeight
    },
    scrollToSection(section: number) {
      scrollPageTo(this.sectionTop(section), false)
    },
    leave() {
      this.$common.closePage('/pages/tab/tab')
    },
    /** Leaves this page for the first one, or for the main tab page if there is no other. */
    leaveAll() {
      if (this.isIndexPage) this.$common.redirectTo('/pages/tab/tab')
      else back(pages().length)
    },
  },
})
