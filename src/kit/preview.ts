import { toast, uiState } from './ui'

export async function previewImage(urls: string[], index = 0): Promise<void> {
  if (!urls.length) return
  uiState.opening++
  try {
    const { openViewer } = await import('./previewViewer')
    await openViewer(urls, Math.min(index, urls.length - 1))
  } catch {
    toast('网络错误,请重试')
  } finally {
    uiState.opening--
  }
}
