import { backdrops } from './backdrops'
import { paintings } from './drawn'
import { grounds } from './grounds'
import { prints } from './patterns'
import { homePlaces } from './settings'
import { isMaterial, type Material } from './shades'
import { things } from './things'

/** Further words of a scene, such as those for a backdrop or for things in their box. */
export const extras = [
  ...Object.keys(backdrops),
  ...'glow hills near detail packed raised round alone'.split(' '),
]
/** Contents of a picture, as its address describes them. */
export interface Scene {
  things: { name: string; tone: Material; print?: string }[]
  ground: string
  /** A place in a buyer's home, instead of `ground`. */
  homePlace?: string
  /** A complete picture, which replaces things and background. */
  painting?: string
  extras: Set<string>
  width: number
  height: number
}

const MAX_SIZE = 2000
/**
 * Maximum number of things in a picture, more than the shop needs. Each takes time to draw, and anybody can request
 * pictures.
 */
const MAX_THINGS = 8

/**
 * Reads a name such as "teapot.celadon.cup.celadon.mist.arch.702x504": things, each followed by its tone and print, the
 * background, the place in a home or a painting, further words, and the size. Returns null if a word is unknown, if a
 * tone or print follows no thing, or if there are too many things.
 */
export function sceneOf(name: string): Scene | null {
  const scene: Scene = { things: [], ground: 'linen', extras: new Set(), width: 600, height: 600 }
  for (const word of name.split('.')) {
    const size = /^(\d+)x(\d+)$/.exec(word)
    const last = scene.things.at(-1)
    if (size) {
      scene.width = Math.min(MAX_SIZE, Number(size[1]) || 1)
      scene.height = Math.min(MAX_SIZE, Number(size[2]) || 1)
    } else if (Object.hasOwn(grounds, word)) scene.ground = word
    else if (Object.hasOwn(homePlaces, word)) scene.homePlace = word
    else if (Object.hasOwn(paintings, word)) scene.painting = word
    else if (extras.includes(word)) scene.extras.add(word)
    else if (isMaterial(word) && last) last.tone = word
    else if (Object.hasOwn(prints, word) && last) last.print = word
    else if (Object.hasOwn(things, word)) scene.things.push({ name: word, tone: things[word]!.tone })
    else return null
  }
  return scene.things.length > MAX_THINGS ? null : scene
}
