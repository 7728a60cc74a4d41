import { frameElement, uptime } from './system'

/** A page that opens later than this was not opened by that tap. */
const FRESH = 1000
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

let last = { card: NOTHING, at: -Infinity, shape: 1 }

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
export function noteTap({ target }: Event) {
  last = { card: NOTHING, at: uptime(), shape: 1 }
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
    price: thing.querySelector('.price')?.textContent?.replace('¥', '') ?? '',
    views: Number(thing.querySelector('data')?.value ?? 0),
  })
}

export const tappedAt = () => last.at

/** The card on which the tap fell that opens a page just now: the page can show that much until its own data is there. */
export function tappedCard(widest = WIDEST) {
  return uptime() - last.at < FRESH && last.shape <= widest ? last.card : NOTHING
}

/** That picture as the ground of a box, until the page's own covers it. */
export const groundOf = ({ picture }: TappedCard) => (picture ? { backgroundImage: `url("${picture}")` } : {})

/** What lies over that place is leaving: it is gone when the picture arrives. */
const LEAD = 200

/** Lets a copy of a picture shrink into the place where one finds from now on what it shows. */
export async function shrinkInto(picture: Element, place: Element) {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
  const frame = frameElement()
  const [from, to, bounds] = [picture, place, frame].map((element) => element.getBoundingClientRect()) as [
    DOMRect,
    DOMRect,
    DOMRect,
  ]
  const copy = picture.cloneNode() as HTMLElement
  Object.assign(copy.style, {
    position: 'absolute',
    zIndex: 1050,
    left: `${from.left - bounds.left}px`,
    top: `${from.top - bounds.top}px`,
    width: `${from.width}px`,
    height: `${from.height}px`,
    borderRadius: '12px',
    pointerEvents: 'none',
  })
  frame.append(copy)
  const x = to.left + to.width / 2 - from.left - from.width / 2
  const y = to.top + to.height / 2 - from.top - from.height / 2
  const end = `translate(${x}px, ${y}px) scale(${(to.width / from.width) * 0.6})`
  await copy.animate(
    { transform: ['none', end], opacity: [1, 1, 0.3] },
    { delay: LEAD, duration: 400, easing: 'cubic-bezier(0.4, 0, 0.2, 1)' },
  ).finished
  copy.remove()
}
