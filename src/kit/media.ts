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
    const path = URL.createObjectURL(crop ? file : await compressed(file))
    const picture = crop
      ? await openScreen<string>(() => import('./CropScreen.vue'), { path, size: crop })
      : await seen(path)
    if (picture) chosen.push(picture)
  }
  return chosen.length ? chosen : null
}

/** Albums hold kinds of pictures that not every browser can show. */
async function seen(path: string): Promise<string | null> {
  if (await imageSize(path)) return path
  toast('无法打开这张图片')
  URL.revokeObjectURL(path)
  return null
}

/** As it is when the code that makes it smaller cannot be fetched. */
async function compressed(file: File): Promise<Blob> {
  uiState.opening++
  try {
    const { compress } = await import('./mediaPicture')
    return await compress(file)
  } catch {
    return file
  } finally {
    uiState.opening--
  }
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
