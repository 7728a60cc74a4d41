import { keepFile } from '@/kit/files'
import { chooseImages, readFile } from '@/kit/media'

export const MOST_PICTURES = 10

/** Lets the user choose pictures for a story. Gives the paths under which they are kept, or null. */
export async function choosePictures(): Promise<string[] | null> {
  const chosen = await chooseImages({ count: MOST_PICTURES })
  if (!chosen) return null
  const kept: string[] = []
  for (const address of chosen) {
    const picture = await readFile(address)
    if (picture) kept.push(await keepFile(picture))
    URL.revokeObjectURL(address)
  }
  return kept
}
