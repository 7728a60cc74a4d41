import { openScreen } from './ui'

export interface Size {
  width: number
  height: number
}

export interface ImageChoice {
  count?: number
  /** Lets the user cut each picture to this shape. */
  crop?: Size
}

const LONGEST_SIDE = 1600
const QUALITY = 0.85

/** Lets the user choose files of a kind such as "image/*". Null when the user chose none. */
export function chooseFiles(accept: string, count = 1): Promise<File[] | null> {
  return new Promise((done) => {
    const input = Object.assign(document.createElement('input'), {
      type: 'file',
      accept,
      multiple: count > 1,
    })
    input.onchange = () => done(input.files?.length ? [...input.files].slice(0, count) : null)
    input.oncancel = () => done(null)
    input.click()
  })
}

/** Gives local addresses of the chosen pictures, made small enough to send, or null when the user chose none. */
export async function chooseImages({ count = 1, crop }: ImageChoice = {}): Promise<string[] | null> {
  const files = await chooseFiles('image/*', count)
  if (!files) return null
  const chosen: string[] = []
  for (const file of files) {
    const path = URL.createObjectURL(crop ? file : await compressed(file))
    const picture = crop
      ? await openScreen<string>(() => import('./CropScreen.vue'), { path, size: crop })
      : path
    if (picture) chosen.push(picture)
  }
  return chosen.length ? chosen : null
}

/** What the browser cannot draw stays as it is, and so do pictures that move. */
async function compressed(file: File): Promise<Blob> {
  if (file.type === 'image/gif') return file
  try {
    const source = await createImageBitmap(file)
    const scale = Math.min(1, LONGEST_SIDE / Math.max(source.width, source.height))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(source.width * scale)
    canvas.height = Math.round(source.height * scale)
    canvas.getContext('2d')!.drawImage(source, 0, 0, canvas.width, canvas.height)
    const made = await imageOf(canvas, file.type === 'image/png' ? 'image/png' : 'image/jpeg')
    return made && (made.size < file.size || scale < 1) ? made : file
  } catch {
    return file
  }
}

export function imageOf(canvas: HTMLCanvasElement, type = 'image/jpeg'): Promise<Blob | null> {
  return new Promise((done) => canvas.toBlob(done, type, QUALITY))
}

/** The content of a local file, or null when it is gone. */
export async function readFile(path: string): Promise<Blob | null> {
  try {
    return await (await fetch(path)).blob()
  } catch {
    return null
  }
}

/** Saves a picture to the phone. False when it could not be fetched. */
export async function saveImage(url: string): Promise<boolean> {
  try {
    const reply = await fetch(url)
    if (!reply.ok) return false
    const picture = await reply.blob()
    const path = URL.createObjectURL(picture)
    const kind = /^image\/(\w+)/.exec(picture.type)?.[1] ?? 'jpeg'
    const link = Object.assign(document.createElement('a'), {
      href: path,
      download: `澜禾汇-${Date.now()}.${kind}`,
    })
    link.click()
    setTimeout(() => URL.revokeObjectURL(path), 60_000)
    return true
  } catch {
    return false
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
