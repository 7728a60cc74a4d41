import { grounds } from './grounds'
import { isObject } from './objects'
import { tones } from './tone'

const extras = ['arch', 'moon', 'hang', 'glow', 'near', 'pair', 'hills', 'round', 'raised'] as const
type Extra = (typeof extras)[number]

/** What a picture shows, as its name tells it. */
export interface Scene {
  things: { name: string; tone: string }[]
  ground: string
  extras: Set<Extra>
  width: number
  height: number
}

const LARGEST = 2000

/**
 * Reads a name such as "teapot.celadon.cup.celadon.mist.arch.702x504": things, each with its tone, then the ground,
 * what else belongs to the scene, and the size. Gives null for a word it does not know.
 */
export function sceneOf(name: string): Scene | null {
  const scene: Scene = { things: [], ground: 'linen', extras: new Set(), width: 600, height: 600 }
  for (const word of name.split('.')) {
    const size = /^(\d+)x(\d+)$/.exec(word)
    const last = scene.things.at(-1)
    if (size) {
      scene.width = Math.min(LARGEST, Number(size[1]) || 1)
      scene.height = Math.min(LARGEST, Number(size[2]) || 1)
    } else if (word in grounds) scene.ground = word
    else if (extras.includes(word as Extra)) scene.extras.add(word as Extra)
    else if (word in tones && last) last.tone = word
    else if (isObject(word)) scene.things.push({ name: word, tone: '' })
    else return null
  }
  return scene
}
