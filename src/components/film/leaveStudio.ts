import { replacePage } from '@/config/common/navigation'
import { deleteOldFiles } from '@/kit/files'
import { back, pages } from '@/kit/stack'

/** If any of these pages is open, leaving the studio returns to the last of them. */
const startPages = [
  'pages-live/found/one_page',
  'pages-live/record-video/personalHome',
  'pages-live/live/anchor',
]

export function leaveStudio() {
  const open = pages()
  const start = open.findLastIndex(({ route }) => startPages.includes(route))
  const isClosed = back(open.length - 1 - Math.max(start, 0))
  if (!isClosed) replacePage('/pages/tab/tab')
  void deleteOldFiles().catch(() => {})
}
