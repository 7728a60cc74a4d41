import { saveFile } from '../files'
import { chooseFiles } from '../media'
import { loading, toast } from '../ui'
import { removeMetadata } from './filmMetadata'
// Imported here and not after the choice: if it could not be loaded then, a film just recorded would be lost.
import { openFilm } from './player'

/**
 * Lets the user choose a film, or record one with the phone's own camera app. Resolves to null if there is none, or if
 * it cannot be read.
 */
export async function chooseFilm(withCamera = false): Promise<{ path: string; seconds: number } | null> {
  const [file] = (await chooseFiles('video/*', false, withCamera)) ?? []
  if (!file) return null
  const hideLoading = loading()
  try {
    const { video, close } = await openFilm(file)
    const { duration } = video
    close()
    return { path: await saveFile(await removeMetadata(file)), seconds: duration }
  } catch (error) {
    console.warn(error)
    toast('视频无法打开')
    return null
  } finally {
    hideLoading()
  }
}
