import { loadForTap, openScreen, toast } from './ui'

export interface Size {
  width: number
  height: number
}

export interface ImageChoice {
  count?: number
  /** Lets the user crop each picture to this shape. */
  crop?: Size
}

/**
 * Lets the user choose files of a type such as "image/*", or record one with the camera. Resolves to null if the user
 * chose none. Browsers allow this only right after a tap, so no code may be loaded before it.
 */
export function chooseFiles(
  accept: string,
  severalAllowed = false,
  withCamera = false,
): Promise<File[] | null> {
  return new Promise((done) => {
    const input = Object.assign(document.createElement('input'), {
      type: 'file',
      accept,
      multiple: severalAllowed,
      // Phones then open their camera.
      ...(withCamera && { capture: 'environment' }),
    })
    input.onchange = () => done(input.files?.length ? [...input.files] : null)
    input.oncancel = () => done(null)
    input.click()
  })
}

/** Resolves to local addresses of the chosen pictures, small enough to upload, or to null if the user chose none. */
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
      : await preparePicture(file)
    if (picture) chosen.push(picture)
  }
  return chosen.length ? chosen : null
}

/** Resolves to null if the picture cannot be redrawn: the original file may contain the place where it was taken. */
async function preparePicture(file: File): Promise<string | null> {
  const picture = await loadForTap(async () => {
    const { compress } = await import('./mediaPicture')
    return compress(file).catch(() => undefined)
  })
  // Albums contain types of pictures that some browsers cannot show.
  if (picture === undefined) toast('无法打开这张图片')
  return picture ? URL.createObjectURL(picture) : null
}

export async function readFile(path: string): Promise<Blob | null> {
  try {
    return await (await fetch(path)).blob()
  } catch {
    return null
  }
}

/** Size of the picture in px. Resolves to null if it cannot be loaded. */
export function imageSize(url: string): Promise<Size | null> {
  return new Promise((done) => {
    const image = new Image()
    image.onload = () => done({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => done(null)
    image.src = url
  })
}
