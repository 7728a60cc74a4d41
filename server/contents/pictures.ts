import { stillLife } from '../pictures/addresses'
import { paintings } from '../pictures/drawn'

/**
 * Whether the scene is a painting. These take many seconds to draw in the size of a screen, so films and image posts
 * use saved files, see build/paintings.ts.
 */
const isPainting = (scene: string) => Object.hasOwn(paintings, scene)

/** A scene in the size of a screen. */
export const filmPicture = (scene: string) =>
  isPainting(scene) ? `/static/film/${scene}.750x1624.webp` : stillLife(`${scene}.750x1624`)

/** A scene for a card, or for a page of an image post. */
export const cardPicture = (scene: string, height = 1000) =>
  isPainting(scene) ? `/static/film/${scene}.750x1000.webp` : stillLife(`${scene}.750x${height}`)
