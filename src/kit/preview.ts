import { openUrl } from './phone'

/** Shows pictures over the whole screen, to swipe through and to look at closely. */
export async function previewImage(urls: string[], index = 0): Promise<void> {
  await openUrl(urls[index]!)
}
