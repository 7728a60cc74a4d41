import { inject } from 'vue'
import { uptime } from './system'
import { PAGE } from './whileShown'

/** Milliseconds after a tap during which it can have opened a page. */
const MAX_AGE = 1000
/** Maximum distance between the two taps of a double tap, in px. */
const DOUBLE_TAP_DISTANCE = 24
/**
 * Minimum width of a picture in px, and its usual maximum ratio of width to height. Smaller pictures are usually icons,
 * and wider ones banners.
 */
const MIN_WIDTH = 60
const MAX_SHAPE = 1.5

/** Data that a card shows about the subject of its page. */
export interface TappedCard {
  picture: string
  /** Height of the uncropped picture divided by its width. */
  ratio: number
  name: string
  /** In yuan. */
  price: string
  /** The first avatar on the card, and its name. */
  avatar: string
  author: string
  views: number
}

const NO_CARD: TappedCard = { picture: '', ratio: 0, name: '', price: '', avatar: '', author: '', views: 0 }

const NO_TAP = { card: NO_CARD, at: -Infinity, x: 0, y: 0, shape: 1 }

export type Tap = typeof NO_TAP

let lastTap: Tap = NO_TAP

function findAuthor(element: Element) {
  const face = element.querySelector('.face')
  if (!face) return {}
  const beside = face.nextElementSibling ?? face.parentElement!.nextElementSibling
  const name = (beside?.querySelector('b') ?? beside)?.firstChild?.textContent
  return {
    avatar: face.querySelector('img')?.currentSrc ?? '',
    author: element.ariaLabel ?? name?.trim() ?? '',
  }
}

/** Called for taps before the `click` listeners of the tapped element. */
export function rememberTap({ target, clientX: x, clientY: y }: MouseEvent) {
  lastTap = { card: NO_CARD, at: uptime(), x, y, shape: 1 }
  // If the button is a name in an `h2` or `h3`, the card around it is meant.
  const element = (target as Element).closest(
    'a, button, li, article, [role=link], [role=button]:not(:is(h2, h3) *)',
  )
  if (!element) return
  lastTap.card = { ...NO_CARD, ...findAuthor(element) }
  const images = [...element.querySelectorAll<HTMLImageElement>('img:not(.face *)')].filter(
    ({ naturalWidth, clientWidth }) => naturalWidth && clientWidth >= MIN_WIDTH,
  )
  const shapeOf = ({ clientWidth, clientHeight }: Element) => clientWidth / clientHeight
  const image = images.find((one) => shapeOf(one) <= MAX_SHAPE) ?? images[0]
  if (!image) return
  lastTap.shape = shapeOf(image)
  Object.assign(lastTap.card, {
    picture: image.currentSrc,
    ratio: image.naturalHeight / image.naturalWidth,
    // A label such as 预售 may precede the name.
    name:
      (element.querySelector('h2, h3') ?? element.querySelector('b'))?.lastChild?.textContent?.trim() ?? '',
    price: element.querySelector('.price .read-out')?.textContent?.replace('¥', '') ?? '',
    views: Number(element.querySelector('data')?.value ?? 0),
  })
}

export const tappedAt = () => lastTap.at

/** Whether a tap is close enough to the last one to be the second tap of a double tap. */
export const isNearLastTap = ({ clientX, clientY }: MouseEvent) =>
  Math.hypot(clientX - lastTap.x, clientY - lastTap.y) < DOUBLE_TAP_DISTANCE

/** The tap that opens a page which is created now. */
export const openingTap = () => (uptime() - lastTap.at < MAX_AGE ? lastTap : NO_TAP)

/**
 * Data of the card that was tapped to open the page of this component; can be empty. The page can show them until its
 * own have loaded. Call it in `data`.
 */
export function tappedCard(maxShape = MAX_SHAPE) {
  const { card, shape } = inject(PAGE)!.openingTap
  return shape <= maxShape ? card : NO_CARD
}

/** Style that shows the picture of a card as a background while the page is loading. */
export const backgroundOf = ({ picture }: TappedCard) =>
  picture ? { backgroundImage: `url("${picture}")` } : {}
