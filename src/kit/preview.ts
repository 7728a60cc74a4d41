import { topPage } from './stack'
import { loadForTap } from './ui'

export async function previewImage(urls: string[], index = 0): Promise<void> {
  if (!urls.length) return
  const page = topPage()
  const open = await loadForTap(async () => {
    const { prepareViewer } = await import('./previewViewer')
    return prepareViewer(urls, Math.min(index, urls.length - 1))
  })
  if (page === topPage()) open?.()
}
