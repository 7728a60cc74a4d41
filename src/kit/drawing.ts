import { gaussBlur } from '@/domain/blur'

interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** What a drawing consists of, the lowest first. All lengths are in its own unit. */
export type Part =
  | ({ kind: 'ground'; colour: string; corner?: number; edge?: string } & Box)
  /** Fills its box; what sticks out below or at the sides is cut. `blur`: out of focus by so much. */
  | ({ kind: 'picture'; src: string; corner?: number; blur?: number } & Box)
  /** One line; y is its foot. It ends in an ellipsis where its width ends. With `centred`, x is its middle. */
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

/** Pixels per unit: sharp on every phone and still quick to send. */
const SCALE = 3
const PATIENCE = 15_000

async function load(src: string) {
  const image = new Image()
  // Without it the canvas could not be read again.
  if (/^https?:/.test(src)) image.crossOrigin = 'anonymous'
  image.src = src
  const isLate = new Promise((_, fail) => setTimeout(fail, PATIENCE, new Error(`No picture from ${src}`)))
  await Promise.race([image.decode(), isLate])
  return image
}

type Paint = (canvas: CanvasRenderingContext2D) => void

function canvasOf(width: number, height: number) {
  const element = Object.assign(document.createElement('canvas'), {
    width: Math.round(width),
    height: Math.round(height),
  })
  return { element, canvas: element.getContext('2d')! }
}

function fill(
  canvas: CanvasRenderingContext2D,
  image: HTMLImageElement | HTMLCanvasElement,
  { x, y, width, height }: Box,
) {
  const scale = Math.max(width / image.width, height / image.height)
  const left = (image.width - width / scale) / 2
  canvas.drawImage(image, left, 0, width / scale, height / scale, x, y, width, height)
}

/** Out of focus nobody misses the pixels that are left out here, and the blur takes no time. */
const COARSE = 4

function blurred(image: HTMLImageElement, { width, height }: Box, blur: number) {
  const { element, canvas } = canvasOf(width / COARSE, height / COARSE)
  fill(canvas, image, { x: 0, y: 0, width: element.width, height: element.height })
  const pixels = canvas.getImageData(0, 0, element.width, element.height)
  canvas.putImageData(gaussBlur(pixels, blur / COARSE), 0, 0)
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
    const sharp = await load(part.src)
    const image = part.blur ? blurred(sharp, part, part.blur) : sharp
    return (canvas) => {
      canvas.save()
      canvas.beginPath()
      canvas.roundRect(part.x, part.y, part.width, part.height, part.corner)
      canvas.clip()
      fill(canvas, image, part)
      canvas.restore()
    }
  }
  if (part.kind === 'code') return code(part.text, part)
  return (canvas) => {
    canvas.fillStyle = part.colour
    canvas.font = `${part.bold ? 600 : 400} ${part.size}px ${getComputedStyle(document.body).fontFamily}`
    canvas.textAlign = part.centred ? 'center' : 'left'
    canvas.fillText(shortened(part.text, part.width, canvas), part.x, part.y)
  }
}

function shortened(text: string, width: number, canvas: CanvasRenderingContext2D) {
  const fits = (shown: string) => canvas.measureText(shown).width <= width
  if (fits(text)) return text
  const signs = [...text]
  while (signs.length && !fits(`${signs.join('')}…`)) signs.pop()
  return `${signs.join('')}…`
}

/** Every module of the code gets the same whole number of pixels: cameras read that best. */
async function code(text: string, { x, y, size }: { x: number; y: number; size: number }): Promise<Paint> {
  const { generate } = await import('lean-qr')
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

/** A code by itself. It stays readable with a mark over its middle. */
export async function codePicture(text: string): Promise<string> {
  const { correction, generate } = await import('lean-qr')
  return generate(text, { minCorrectionLevel: correction.Q }).toDataURL({ scale: 12, padX: 0, padY: 0 })
}

/** Gives the local address of the finished picture, or null when a part of it could not be had. */
export async function draw({ width, height, corner, parts }: Drawing): Promise<string | null> {
  try {
    const paints = await Promise.all(parts.map(prepare))
    const { element, canvas } = canvasOf(width * SCALE, height * SCALE)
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
