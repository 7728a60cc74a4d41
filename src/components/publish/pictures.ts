import { db } from '@/config/db'
import { findFile, keepFile } from '@/kit/files'
import { chooseImages, readFile } from '@/kit/media'
import { openScreen } from '@/kit/ui'
import { forgetWriting } from './writing'

const MOST_PICTURES = 10

/** A picture of a story that is being made: where it is kept, and the address that shows it until `freePictures`. */
export interface KeptPicture {
  path: string
  url: string
}

export async function keptPicture(picture: Blob): Promise<KeptPicture> {
  return { path: await keepFile(picture), url: URL.createObjectURL(picture) }
}

/** Those that are still there. */
export async function findPictures(paths: string[]): Promise<KeptPicture[]> {
  const found = await Promise.all(paths.map(findFile))
  return paths.flatMap((path, n) => (found[n] ? { path, url: URL.createObjectURL(found[n]) } : []))
}

export function freePictures(pictures: KeptPicture[]) {
  for (const { url } of pictures) URL.revokeObjectURL(url)
}

/** Lets the user choose pictures for a new story. Whether there are any. */
export async function beginStory(): Promise<boolean> {
  const picked = await chooseImages({ count: MOST_PICTURES })
  // They come in the order of the phone's files.
  const chosen =
    picked && picked.length > 1
      ? await openScreen<string[]>(() => import('./photoAlbum.vue'), { picked })
      : picked
  if (!chosen) return false
  const paths: string[] = []
  for (const address of chosen) {
    const picture = await readFile(address)
    if (picture) paths.push(await keepFile(picture))
    URL.revokeObjectURL(address)
  }
  forgetWriting()
  db.set('recordImgs', paths)
  return paths.length > 0
}
