import { correction, generate } from 'lean-qr'
import { gaussBlur } from '@/domain/blur'

interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** One part of a drawing. Later parts cover earlier ones. All lengths are in the unit of the drawing. */
export type Part =
  | ({ kind: 'ground'; colour: string; corner?: number; edge?: string } & Box)
  /** Fills its box and is cropped below or at the sides. `blur`: radius of the blur. */
  | ({ kind: 'picture'; src: string; corner?: number; blur?: number } & Box)
  /** One line, which ends in an ellipsis if it is too long. `y` is its baseline. With `centred`, `x` is its middle. */
  | {
      kind: 'text'
      text: string
      x: number
      y: number
      width: number
      size: number
      colour: string
      bold?: true
      centred?: true
    }
  /** A QR code on white. */
  | { kind: 'code'; text: string; x: number; y: number; size: number }

export interface Drawing {
  width: number
  height: number
  corner: number
  parts: Part[]
}

/** Pixels per unit. The picture is sharp on most phones, and still small enough to send quickly. */
const SCALE = 3
const PICTURE_TIMEOUT = 15_000

async function loadImage(src: string) {
  const image = new Image()
  // Without this, a canvas with pictures from other servers could not be exported.
  if (/^https?:/.test(src)) image.crossOrigin = 'anonymous'
  image.src = src
  const timeout = new Promise((_, fail) =>
    setTimeout(fail, PICTURE_TIMEOUT, new Error(`No picture from ${src}`)),
  )
  await Promise.race([image.decode(), timeout])
  return image
}

type Paint = (canvas: CanvasRenderingContext2D) => void

function createCanvas(width: number, height: number) {
  const element = Object.assign(document.createElement('canvas'), {
    width: Math.round(width),
    height: Math.round(height),
  })
  return { element, canvas: element.getContext('2d')! }
}

function fillBox(
  canvas: CanvasRenderingContext2D,
  image: HTMLImageElement | HTMLCanvasElement,
  { x, y, width, height }: Box,
) {
  const scale = Math.max(width / image.width, height / image.height)
  const left = (image.width - width / scale) / 2
  canvas.drawImage(image, left, 0, width / scale, height / scale, x, y, width, height)
}

/** Blurred pictures are drawn this many times smaller, which makes blurring much faster. */
const BLUR_REDUCTION = 4

function blurPicture(image: HTMLImageElement, { width, height }: Box, blur: number) {
  const { element, canvas } = createCanvas(width / BLUR_REDUCTION, height / BLUR_REDUCTION)
  fillBox(canvas, image, { x: 0, y: 0, width: element.width, height: element.height })
  const pixels = canvas.getImageData(0, 0, element.width, element.height)
  canvas.putImageData(gaussBlur(pixels, blur / BLUR_REDUCTION), 0, 0)
  return element
}

async function prepare(part: Part): Promise<Paint> {
  if (part.kind === 'ground')
    return (canvas) => {
      canvas.beginPath()
      canvas.roundRect(part.x, part.y, part.width, part.height, part.corner)
      canvas.fillStyle = part.colour
      canvas.fill()
      if (!part.edge) return
      canvas.lineWidth = 1 / SCALE
      canvas.strokeStyle = part.edge
      canvas.stroke()
    }
  if (part.kind === 'picture') {
    const sharp = await loadImage(part.src)
    const image = part.blur ? blurPicture(sharp, part, part.blur) : sharp
    return (canvas) => {
      canvas.save()
      canvas.beginPath()
      canvas.roundRect(part.x, part.y, part.width, part.height, part.corner)
      canvas.clip()
      fillBox(canvas, image, part)
      canvas.restore()
    }
  }
  if (part.kind === 'code') return prepareCode(part.text, part)
  return (canvas) => {
    canvas.fillStyle = part.colour
    canvas.font = `${part.bold ? 600 : 400} ${part.size}px ${getComputedStyle(document.body).fontFamily}`
    canvas.textAlign = part.centred ? 'center' : 'left'
    canvas.fillText(truncate(part.text, part.width, canvas), part.x, part.y)
  }
}

function truncate(text: string, width: number, canvas: CanvasRenderingContext2D) {
  const fits = (shown: string) => canvas.measureText(shown).width <= width
  if (fits(text)) return text
  const characters = [...text]
  while (characters.length && !fits(`${characters.join('')}…`)) characters.pop()
  return `${characters.join('')}…`
}

/** Every module of the code is the same whole number of pixels wide: cameras read that best. */
function prepareCode(text: string, { x, y, size }: { x: number; y: number; size: number }): Paint {
  const modules = generate(text)
  const step = Math.floor((size * SCALE) / modules.size) / SCALE
  const edge = (size - step * modules.size) / 2
  return (canvas) => {
    canvas.fillStyle = '#fff'
    canvas.fillRect(x, y, size, size)
    canvas.fillStyle = '#000'
    for (let row = 0; row < modules.size; row++)
      for (let column = 0; column < modules.size; column++)
        if (modules.get(column, row))
          canvas.fillRect(x + edge + column * step, y + edge + row * step, step, step)
  }
}

/** A QR code alone. It stays readable with a logo over its middle. */
export function codePicture(text: string): string {
  return generate(text, { minCorrectionLevel: correction.Q }).toDataURL({ scale: 12, padX: 0, padY: 0 })
}

/** Resolves to the local address of the finished picture, or to null if it could not be drawn. */
export async function draw({ width, height, corner, parts }: Drawing): Promise<string | null> {
  try {
    const paints = await Promise.all(parts.map(prepare))
    const { element, canvas } = createCanvas(width * SCALE, height * SCALE)
    canvas.scale(SCALE, SCALE)
    canvas.roundRect(0, 0, width, height, corner)
    canvas.clip()
    for (const paint of paints) paint(canvas)
    const picture = await new Promise<Blob | null>((done) => element.toBlob(done))
    return picture && URL.createObjectURL(picture)
  } catch (error) {
    console.warn(error)
    return null
  }
}
