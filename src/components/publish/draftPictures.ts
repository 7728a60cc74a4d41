import { db } from '@/config/db'
import { findFile, saveFile } from '@/kit/files'
import { chooseImages, readFile } from '@/kit/media'
import { openScreen } from '@/kit/ui'
import { clearContentDraft } from './contentDraft'

const MAX_PICTURES = 10

/**
 * A picture of an unpublished image post: the path of its file, and an object URL that is valid until
 * `revokePictureUrls`.
 */
export interface DraftPicture {
  path: string
  url: string
}

export async function saveDraftPicture(picture: Blob): Promise<DraftPicture> {
  return { path: await saveFile(picture), url: URL.createObjectURL(picture) }
}

/** Leaves out files that no longer exist. */
export async function loadDraftPictures(paths: string[]): Promise<DraftPicture[]> {
  const found = await Promise.all(paths.map(findFile))
  return paths.flatMap((path, n) => (found[n] ? { path, url: URL.createObjectURL(found[n]) } : []))
}

export function revokePictureUrls(pictures: DraftPicture[]) {
  for (const { url } of pictures) URL.revokeObjectURL(url)
}

/** Starts an image post with these pictures, and revokes their URLs. Resolves to false if none could be read. */
export async function beginImagePost(addresses: readonly string[]): Promise<boolean> {
  const paths: string[] = []
  for (const address of addresses) {
    const picture = await readFile(address)
    if (picture) paths.push(await saveFile(picture))
    URL.revokeObjectURL(address)
  }
  if (!paths.length) return false
  clearContentDraft()
  db.set('recordImgs', paths)
  return true
}

export async function choosePictures(): Promise<string[]> {
  const picked = (await chooseImages({ count: MAX_PICTURES })) ?? []
  if (picked.length < 2) return picked
  return (await openScreen<string[]>(() => import('./photoAlbum.vue'), { picked })) ?? []
}
