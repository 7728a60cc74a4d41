import { stillLife } from '../pictures/addresses'
import { paintings } from '../pictures/drawn'

/**
 * Paintings take many seconds to draw in the size of a screen: those that films and stories show are kept as files, see
 * build/paintings.ts.
 */
const isPainting = (scene: string) => Object.hasOwn(paintings, scene)

/** A scene that fills the screen. */
export const filmPicture = (scene: string) =>
  isPainting(scene) ? `/static/film/${scene}.750x1624.webp` : stillLife(`${scene}.750x1624`)

/** The same on a card, or as a page of a story. */
export const cardPicture = (scene: string, height = 1000) =>
  isPainting(scene) ? `/static/film/${scene}.750x1000.webp` : stillLife(`${scene}.750x${height}`)
