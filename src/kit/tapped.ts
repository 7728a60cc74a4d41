import { frameElement, uptime } from './system'

/** A page that opens later than this was not opened by that tap. */
const FRESH = 1000
/** Smaller pictures are icons, and wide ones are banners: neither shows what its page is about. */
const SMALLEST = 60
const WIDEST = 1.5

/** What a card shows of the thing that its page is about. */
export interface TappedCard {
  picture: string
  name: string
  /** In yuan. */
  price: string
}

const NOTHING: TappedCard = { picture: '', name: '', price: '' }

let last = { card: NOTHING, at: -Infinity }

/** Called for every tap, before anything answers it. */
export function noteTap({ target }: Event) {
  // A name that is a button stands for the card around it.
  const thing = (target as Element).closest('a, button, li, article, [role=link], [role=button]:not(h3 *)')
  const image = [...(thing?.querySelectorAll('img') ?? [])].find(
    ({ naturalWidth, clientWidth, clientHeight }) =>
      naturalWidth && clientWidth >= SMALLEST && clientWidth <= clientHeight * WIDEST,
  )
  // A word such as 预售 may stand before the name.
  const name = thing?.querySelector('h3, b')?.lastChild?.textContent?.trim() ?? ''
  const price = thing?.querySelector('.price')?.textContent?.replace('¥', '') ?? ''
  last = { card: image ? { picture: image.currentSrc, name, price } : NOTHING, at: uptime() }
}

export const tappedAt = () => last.at

/** The card on which the tap fell that opens a page just now: the page can show that much until its own data is there. */
export function tappedCard() {
  return uptime() - last.at < FRESH ? last.card : NOTHING
}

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
