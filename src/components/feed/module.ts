import { defineComponent, type PropType } from 'vue'
import type { FeedStyle } from '@/contract/v4homepage'
import type { ShownItem, ShownModule } from '@/domain/feed/modules'
import { contentTap, linkTap, mapTap, moreTap, type FeedPlace, type FeedTap, type TappedItem } from './taps'

/** Common part of all modules of the feed: their data, their place for reports, and their taps. */
export const feedModule = <Style extends FeedStyle>() =>
  defineComponent({
    props: {
      data: { type: Object as PropType<ShownModule<Style>>, required: true },
      place: { type: Object as PropType<FeedPlace>, required: true },
    },
    emits: { tap: (_tap: FeedTap | null) => true },
    computed: {
      /** The first item; some styles show only this one. */
      item(): ShownItem<Style> {
        return this.data.items[0] as ShownItem<Style>
      },
    },
    methods: {
      open(item: TappedItem, href: string | undefined) {
        this.$emit('tap', linkTap(this.place, item, href))
      },
      openContent(template_id: number, content_type: number, id: number) {
        this.$emit('tap', contentTap(this.place, template_id, content_type, id))
      },
      openMore() {
        this.$emit('tap', moreTap(this.place, this.item as TappedItem, this.data.more_href))
      },
      /** Only reports the tap: the module opens the map. */
      reportMap(item: TappedItem) {
        this.$emit('tap', mapTap(this.place, item))
      },
    },
  })
