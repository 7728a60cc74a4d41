import { openScreen, toast, uiState } from './ui'

export interface Size {
  width: number
  height: number
}

export interface ImageChoice {
  count?: number
  /** Lets the user cut each picture to this shape. */
  crop?: Size
}

/**
 * Lets the user choose files of a kind such as "image/*", or make one now. Null when the user chose none. A browser allows
 * this only right after a tap, so no code may have to be fetched before it.
 */
export function chooseFiles(
  accept: string,
  severalAllowed = false,
  isMadeNow = false,
): Promise<File[] | null> {
  return new Promise((done) => {
    const input = Object.assign(document.createElement('input'), {
      type: 'file',
      accept,
      multiple: severalAllowed,
      // Phones open their camera for it.
      ...(isMadeNow && { capture: 'environment' }),
    })
    input.onchange = () => done(input.files?.length ? [...input.files] : null)
    input.oncancel = () => done(null)
    input.click()
  })
}

/** Gives local addresses of the chosen pictures, made small enough to send, or null when the user chose none. */
export async function chooseImages({ count = 1, crop }: ImageChoice = {}): Promise<string[] | null> {
  const files = await chooseFiles('image/*', count > 1)
  if (!files) return null
  if (files.length > count) toast(`最多选择${count}张图片`)
  const chosen: string[] = []
  for (const file of files.slice(0, count)) {
    const picture = crop
      ? await openScreen<string>(() => import('./CropScreen.vue'), {
          path: URL.createObjectURL(file),
          size: crop,
        })
      : await compressed(file)
    if (picture) chosen.push(picture)
  }
  return chosen.length ? chosen : null
}

/** Null when it can't be drawn anew: as it came, it would tell where it was taken. */
async function compressed(file: File): Promise<string | null> {
  uiState.opening++
  try {
    const code = await import('./mediaPicture').catch(() => null)
    if (code) return URL.createObjectURL(await code.compress(file))
    toast('网络错误,请重试')
  } catch {
    // Albums hold kinds of pictures that not every browser can show.
    toast('无法打开这张图片')
  } finally {
    uiState.opening--
  }
  return null
}

/** The content of a local file, or null when it is gone. */
export async function readFile(path: string): Promise<Blob | null> {
  try {
    return await (await fetch(path)).blob()
  } catch {
    return null
  }
}

/** The picture's own size in px, or null when it cannot be loaded. */
export function imageSize(url: string): Promise<Size | null> {
  return new Promise((done) => {
    const image = new Image()
    image.onload = () => done({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => done(null)
    image.src = url
  })
}
