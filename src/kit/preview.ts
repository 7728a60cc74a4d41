import { loadForTap } from './ui'

export async function previewImage(urls: string[], index = 0): Promise<void> {
  if (!urls.length) return
  await loadForTap(async () => {
    const { openViewer } = await import('./previewViewer')
    await openViewer(urls, Math.min(index, urls.length - 1))
  })
}
