import { replacePage } from '@/config/common/navigation'

/** The `pageBack` of a page that the recorder opens in its own place: opens the recorder again. */
export function returnToRecorder() {
  replacePage('/pages-live/record-video/record?type=live')
  return true
}
