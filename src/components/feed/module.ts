import { defineComponent, type PropType } from 'vue'
import type { FeedStyle } from '@/contract/v4homepage'
import type { DrawnItem, DrawnModule } from '@/domain/feed/modules'
import { contentTap, linkTap, mapTap, moreTap, type FeedPlace, type FeedTap, type Tapped } from './taps'

/** What every module of the feed has: its record, its place for reports, and taps that the feed reports and follows. */
export const feedModule = <Style extends FeedStyle>() =>
  defineComponent({
    props: {
      data: { type: Object as PropType<DrawnModule<Style>>, required: true },
      place: { type: Object as PropType<FeedPlace>, required: true },
    },
    emits: { tap: (_tap: FeedTap | null) => true },
    computed: {
      /** The first one; for some styles it is the only one that counts. */
      item(): DrawnItem<Style> {
        return this.data.items[0] as DrawnItem<Style>
      },
    },
    methods: {
      open(item: Tapped, href: string | undefined) {
        this.$emit('tap', linkTap(this.place, item, href))
      },
      openContent(template_id: number, content_type: number, id: number) {
        this.$emit('tap', contentTap(this.place, template_id, content_type, id))
      },
      openMore() {
        this.$emit('tap', moreTap(this.place, this.item as Tapped, this.data.more_href))
      },
      /** The map opens without the feed. */
      reportMap(item: Tapped) {
        this.$emit('tap', mapTap(this.place, item))
      },
    },
  })
