import { defineComponent } from 'vue'
import KxSharePoster from '@/components/share/poster/kx-share-poster.vue'
import type { ShareButton } from '@/components/share/kx-share-view.vue'
import { SHOP_LOGO } from '@/config/settings'
import type { Drawing, Part } from '@/kit/drawing'

const card = (x: number, y: number, width: number, height: number, colour: string): Part => ({
  kind: 'ground',
  colour,
  corner: 10,
  x,
  y,
  width,
  height,
})

/** Shares a campaign, or a poster of it: a card with its picture and QR code in front of the blurred picture. */
export default defineComponent({
  extends: KxSharePoster,
  props: { name: { type: String, required: true } },
  computed: {
    buttons(): ShareButton[] {
      return this.images[0] ? ['微信', '生成海报', '朋友圈'] : ['微信', '朋友圈']
    },
  },
  methods: {
    drawing(src: string): Drawing {
      const text = { kind: 'text', x: 63, width: 170 } as const
      const below = { ...text, x: 175, colour: '#fff', size: 14 }
      return {
        width: 375,
        height: 665,
        corner: 10,
        parts: [
          { kind: 'picture', src, blur: 15, x: 0, y: 0, width: 375, height: 665 },
          card(43, 44, 288, 472, '#fff'),
          card(53, 54, 268, 357, '#d8d8d8'),
          { kind: 'picture', src, corner: 10, x: 53, y: 54, width: 268, height: 357 },
          { ...text, text: this.name, y: 451, size: 14, colour: '#333', bold: true },
          { ...text, text: '长按扫码参加活动', y: 489, size: 12, colour: '#666' },
          { kind: 'code', text: this.wx_url, x: 246, y: 426, size: 75 },
          { kind: 'picture', src: SHOP_LOGO, corner: 12, x: 95, y: 556, width: 63, height: 63 },
          { ...below, text: '澜禾汇 Lanhehui', y: 583, bold: true },
          { ...below, text: '器物与日常', y: 609 },
        ],
      }
    },
  },
})
