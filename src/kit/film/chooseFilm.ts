import { saveFile } from '../files'
import { chooseFiles } from '../media'
import { loading, toast } from '../ui'
import { removeMetadata } from './filmMetadata'
// Imported here and not after the choice: if it could not be loaded then, a film just recorded would be lost.
import { openFilm } from './player'

/**
 * Lets the user choose a film, or record one with the phone's own camera app. Resolves to its path, or to null if there
 * is none, if it cannot be read, or if its length is not allowed.
 */
export async function chooseFilm(
  withCamera: boolean,
  isAllowed: (seconds: number) => boolean,
): Promise<string | null> {
  const [file] = (await chooseFiles('video/*', false, withCamera)) ?? []
  if (!file) return null
  const hideLoading = loading()
  try {
    const { video, close } = await openFilm(file)
    const { duration } = video
    close()
    // Checked first, because saving copies the whole film.
    return isAllowed(duration) ? await saveFile(await removeMetadata(file)) : null
  } catch (error) {
    console.warn(error)
    toast('视频无法打开')
    return null
  } finally {
    hideLoading()
  }
}
