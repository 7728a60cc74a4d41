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
      hidden: true,
      // Phones then open their camera.
      ...(withCamera && { capture: 'environment' }),
    })
    const finish = (files: File[] | null) => {
      input.remove()
      done(files)
    }
    input.onchange = () => finish(input.files?.length ? [...input.files] : null)
    input.oncancel = () => finish(null)
    // While the album is open, Safari can delete an input outside the document, and with it the user's choice.
    document.body.append(input)
    input.click()
  })
}

/** Resolves to local addresses of the chosen pictures, prepared for the upload, or to null if there are none. */
export async function chooseImages({ count = 1, crop }: ImageChoice = {}): Promise<string[] | null> {
  const files = await chooseFiles('image/*', count > 1)
  if (!files) return null
  if (files.length > count) toast(`最多选择${count}张图片`)
  const allowed = files.slice(0, count)
  const chosen = crop ? await cropPictures(allowed, crop) : await preparePictures(allowed)
  return chosen.length ? chosen : null
}

async function cropPictures(files: File[], size: Size) {
  const cropped: string[] = []
  for (const file of files) {
    const path = URL.createObjectURL(file)
    const picture = await openScreen<string>(() => import('./CropScreen.vue'), { path, size })
    if (picture) cropped.push(picture)
  }
  return cropped
}

/**
 * Leaves out pictures that the browser cannot open: the original file may contain the place where it was taken. All
 * others are prepared together, so that none is missing unnoticed after an error of the network or a tap on the back
 * button.
 */
async function preparePictures(files: File[]): Promise<string[]> {
  const pictures = await loadForTap(async () => {
    const { compress } = await import('./mediaPicture')
    const made: (Blob | null)[] = []
    for (const file of files) made.push(await compress(file).catch(() => null))
    return made
  })
  // Albums contain types of pictures that some browsers cannot show.
  if (pictures?.includes(null)) toast('无法打开这张图片')
  return (pictures ?? []).flatMap((picture) => (picture ? URL.createObjectURL(picture) : []))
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
