import type { Drawing, Part } from '@/kit/drawing'

interface PosterText {
  /** Link of the QR code. */
  link: string
  title: string
  subtitle: string
}

const CORNER = 10
const INK = '#000'
const NOTE = '#444'

const background = (width: number, height: number): Part => ({
  kind: 'ground',
  colour: '#fff',
  x: 0,
  y: 0,
  width,
  height,
})

/** A picture above two lines of text and the QR code. */
export function invitationPoster(src: string, { link, title, subtitle }: PosterText): Drawing {
  return {
    width: 265,
    height: 472,
    corner: CORNER,
    parts: [
      background(265, 472),
      { kind: 'picture', src, x: 0, y: 0, width: 265, height: 380 },
      { kind: 'text', text: title, x: 12, y: 422, width: 168, size: 14, colour: INK },
      { kind: 'text', text: subtitle, x: 12, y: 442, width: 168, size: 12, colour: NOTE },
      { kind: 'code', text: link, x: 188, y: 400, size: 56 },
    ],
  }
}

interface GoodsText extends PosterText {
  name: string
  summary: string
  icon: string
}

/** An item with its name, and instructions to open it. */
export function goodsPoster(src: string, text: GoodsText): Drawing {
  return {
    width: 320,
    height: 472,
    corner: CORNER,
    parts: [
      background(320, 472),
      { kind: 'picture', src, x: 0, y: 0, width: 320, height: 320 },
      { kind: 'text', text: text.name, x: 15, y: 346, width: 290, size: 14, colour: INK },
      { kind: 'text', text: text.summary, x: 15, y: 370, width: 290, size: 13, colour: NOTE },
      { kind: 'text', text: text.title, x: 81, y: 410, width: 160, size: 12, colour: NOTE },
      { kind: 'text', text: text.subtitle, x: 81, y: 430, width: 160, size: 12, colour: NOTE },
      { kind: 'picture', src: text.icon, x: 249, y: 390, width: 56, height: 56, corner: 12 },
      { kind: 'code', text: text.link, x: 15, y: 390, size: 56 },
    ],
  }
}

/** The upper part of a page, above a title and the QR code. */
export function pagePoster(src: string, { link, title, subtitle }: PosterText): Drawing {
  return {
    width: 265,
    height: 532,
    corner: CORNER,
    parts: [
      background(265, 532),
      { kind: 'picture', src, x: 0, y: 0, width: 265, height: 440 },
      { kind: 'text', text: title, x: 14, y: 483, width: 170, size: 14, colour: INK, bold: true },
      { kind: 'text', text: subtitle, x: 14, y: 502, width: 170, size: 12, colour: NOTE },
      { kind: 'code', text: link, x: 190, y: 458, size: 56 },
    ],
  }
}
