import { db } from '@/config/db'
import { findFile, keepFile } from '@/kit/files'
import { chooseImages, readFile } from '@/kit/media'
import { openScreen } from '@/kit/ui'
import { clearContentDraft } from './contentDraft'

const MOST_PICTURES = 10

/** A picture of a story that is being made: where it is kept, and the address that shows it until `freePictures`. */
export interface DraftPicture {
  path: string
  url: string
}

export async function saveDraftPicture(picture: Blob): Promise<DraftPicture> {
  return { path: await keepFile(picture), url: URL.createObjectURL(picture) }
}

/** Those that are still there. */
export async function findPictures(paths: string[]): Promise<DraftPicture[]> {
  const found = await Promise.all(paths.map(findFile))
  return paths.flatMap((path, n) => (found[n] ? { path, url: URL.createObjectURL(found[n]) } : []))
}

export function revokePictureUrls(pictures: DraftPicture[]) {
  for (const { url } of pictures) URL.revokeObjectURL(url)
}

/** Begins a story with pictures at these addresses, in this order. Whether there are any. */
export async function beginImagePost(addresses: readonly string[]): Promise<boolean> {
  const paths: string[] = []
  for (const address of addresses) {
    const picture = await readFile(address)
    if (picture) paths.push(await keepFile(picture))
    URL.revokeObjectURL(address)
  }
  if (!paths.length) return false
  clearContentDraft()
  db.set('recordImgs', paths)
  return true
}

/** Lets the user choose pictures and put them in their order. */
export async function choosePictures(): Promise<string[]> {
  const picked = (await chooseImages({ count: MOST_PICTURES })) ?? []
  if (picked.length < 2) return picked
  return (await openScreen<string[]>(() => import('./photoAlbum.vue'), { picked })) ?? []
}
