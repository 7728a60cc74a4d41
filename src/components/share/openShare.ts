import type { ComponentPublicInstance } from 'vue'
import { lazyComponent, withLoadedRef } from '@/components/ui/lazyComponent'
import type { SharePayload } from './requests'
import type ShareSheet from './share.vue'

/** For `<share ref="share" />`: the code of the sheet loads after the page. */
export const Share = lazyComponent(() => import('./share.vue'))

export function openShare(page: Pick<ComponentPublicInstance, '$' | '$refs'>, payload: SharePayload) {
  void withLoadedRef<typeof ShareSheet>(page, 'share', (sheet) => sheet.showShare(payload))
}
