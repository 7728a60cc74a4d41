import type { Size } from './media'
import { cleanAnimatedPicture } from './animatedPicture'

export const MAX_SIDE = 1600
/** Long pictures may exceed `MAX_SIDE`, so that the text of a screenshot stays readable. */
const READABLE_WIDTH = 720
const MAX_PIXELS = 6_000_000
const QUALITY = 0.85

export function encodeCanvas(canvas: HTMLCanvasElement, type = 'image/jpeg'): Promise<Blob | null> {
  return new Promise((done) => canvas.toBlob(done, type, QUALITY))
}

/** Whether a part of the picture is transparent: a JPEG would be black there. */
function hasTransparency(pen: CanvasRenderingContext2D, { width, height }: Size) {
  const { data } = pen.getImageData(0, 0, width, height)
  for (let at = 3; at < data.length; at += 4) if (data[at]! < 255) return true
  return false
}

function scaleOf({ width, height }: Size) {
  const readable = Math.min(
    READABLE_WIDTH / Math.min(width, height),
    Math.sqrt(MAX_PIXELS / (width * height)),
  )
  return Math.min(1, Math.max(MAX_SIDE / Math.max(width, height), readable))
}

/**
 * Redraws a picture in its upload size, even if the new file is larger, because cameras save the place in their files.
 * An animated WebP or PNG only loses its metadata, and a GIF stays as it is.
 */
export async function compress(file: File): Promise<Blob> {
  const source = await createImageBitmap(file)
  const moving = cleanAnimatedPicture(new Uint8Array(await file.arrayBuffer()))
  if (moving) return moving
  const scale = scaleOf(source)
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(source.width * scale))
  canvas.height = Math.max(1, Math.round(source.height * scale))
  const pen = canvas.getContext('2d')!
  pen.drawImage(source, 0, 0, canvas.width, canvas.height)
  source.close()
  const isPng = file.type === 'image/png' || (file.type !== 'image/jpeg' && hasTransparency(pen, canvas))
  const made = await encodeCanvas(canvas, isPng ? 'image/png' : 'image/jpeg')
  if (!made) throw new Error('No picture that this browser can draw')
  return made
}

/** Rotates the picture counter-clockwise by a number of quarter turns. */
export async function rotatePicture(picture: Blob, quarters: number): Promise<Blob | null> {
  const source = await createImageBitmap(picture)
  const isAcross = quarters % 2 === 1
  const canvas = document.createElement('canvas')
  canvas.width = isAcross ? source.height : source.width
  canvas.height = isAcross ? source.width : source.height
  const pen = canvas.getContext('2d')!
  pen.translate(canvas.width / 2, canvas.height / 2)
  pen.rotate((-quarters * Math.PI) / 2)
  pen.drawImage(source, -source.width / 2, -source.height / 2)
  source.close()
  return encodeCanvas(canvas, picture.type)
}

/** Resolves to false if the picture could not be loaded. */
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
