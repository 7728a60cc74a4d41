import { frameElement } from './system'

/** Milliseconds before the picture moves, because the sheet that covers its target is still closing. */
const START_DELAY = 200

/** Moves a shrinking copy of a picture to the place where the user finds its item from now on. */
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
    { delay: START_DELAY, duration: 400, easing: 'cubic-bezier(0.4, 0, 0.2, 1)' },
  ).finished
  copy.remove()
}
