import { uptime } from './system'

/** A page that opens later than this was not opened by that tap. */
const FRESH = 1000
/** Two taps on one thing are not further apart. */
const NEAR = 24
/** Smaller pictures are icons, and wide ones are banners: neither shows what its page is about. */
const SMALLEST = 60
const WIDEST = 1.5

/** What a card shows of the thing that its page is about. */
export interface TappedCard {
  picture: string
  /** Height of the whole picture by its width. */
  ratio: number
  name: string
  /** In yuan. */
  price: string
  /** Who made it, or who it is. */
  face: string
  maker: string
  /** How many have seen it. */
  views: number
}

const NOTHING: TappedCard = { picture: '', ratio: 0, name: '', price: '', face: '', maker: '', views: 0 }

let last = { card: NOTHING, at: -Infinity, x: 0, y: 0, shape: 1 }

function makerIn(thing: Element) {
  const face = thing.querySelector('.face')
  if (!face) return {}
  const beside = face.nextElementSibling ?? face.parentElement!.nextElementSibling
  const name = (beside?.querySelector('b') ?? beside)?.firstChild?.textContent
  return {
    face: face.querySelector('img')?.currentSrc ?? '',
    maker: thing.ariaLabel ?? name?.trim() ?? '',
  }
}

/** Called for every tap, before anything answers it. */
export function noteTap({ target, clientX: x, clientY: y }: MouseEvent) {
  last = { card: NOTHING, at: uptime(), x, y, shape: 1 }
  // A name that is a button stands for the card around it.
  const thing = (target as Element).closest(
    'a, button, li, article, [role=link], [role=button]:not(:is(h2, h3) *)',
  )
  if (!thing) return
  last.card = { ...NOTHING, ...makerIn(thing) }
  const images = [...thing.querySelectorAll<HTMLImageElement>('img:not(.face *)')].filter(
    ({ naturalWidth, clientWidth }) => naturalWidth && clientWidth >= SMALLEST,
  )
  const shapeOf = ({ clientWidth, clientHeight }: Element) => clientWidth / clientHeight
  const image = images.find((one) => shapeOf(one) <= WIDEST) ?? images[0]
  if (!image) return
  last.shape = shapeOf(image)
  Object.assign(last.card, {
    picture: image.currentSrc,
    ratio: image.naturalHeight / image.naturalWidth,
    // A word such as 预售 may stand before the name.
    name: (thing.querySelector('h2, h3') ?? thing.querySelector('b'))?.lastChild?.textContent?.trim() ?? '',
    price: thing.querySelector('.price .read-out')?.textContent?.replace('¥', '') ?? '',
    views: Number(thing.querySelector('data')?.value ?? 0),
  })
}

export const tappedAt = () => last.at

/** It falls where the last tap did, as the second one of a double tap does. */
export const isSamePlace = ({ clientX, clientY }: MouseEvent) =>
  Math.hypot(clientX - last.x, clientY - last.y) < NEAR

/** The card on which the tap fell that opens a page just now: the page can show that much until its own data is there. */
export function tappedCard(widest = WIDEST) {
  return uptime() - last.at < FRESH && last.shape <= widest ? last.card : NOTHING
}

/** That picture as the ground of a box, until the page's own covers it. */
export const backgroundOf = ({ picture }: TappedCard) =>
  picture ? { backgroundImage: `url("${picture}")` } : {}
