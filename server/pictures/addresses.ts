import type { Ground } from './grounds'
import { sceneOf } from './scene'
import { poseOf } from './stillLife'
import { things, type Pose } from './things'
import type { SealForm } from './words'

/** Addresses of the pictures that the trial backend draws. `sceneOf` explains the format of a scene. */

const SIZE = /\.\d+x\d+$/

/** The address contains the size of the picture, so that pages can reserve the space. */
export const stillLife = (scene: string) => `/img/goods/${SIZE.test(scene) ? scene : `${scene}.600x600`}.svg`

/** Scene in the address of a picture, without the size. */
export const sceneIn = (address: string) => address.replace(/^\/img\/goods\/|(\.\d+x\d+)?\.svg$/g, '')

/** The things in a picture, without background and light, for use in another picture. */
export const thingsIn = (address: string) =>
  (sceneOf(sceneIn(address))?.things ?? [])
    .map(({ name, tone, print }) => [name, tone, print].filter(Boolean).join('.'))
    .join('.')

/** Places in a home that suit a thing, by its pose. */
const homes: Record<Pose, string[]> = {
  stands: ['shelf', 'teatable', 'sill', 'desk', 'kitchen', 'garden', 'bedside'],
  served: ['kitchen'],
  lies: ['planks', 'sheets', 'papers'],
  hangs: ['wall'],
  wall: ['wall'],
  portrait: ['shelf'],
}

export const isPackedFlat = (scene: string) => poseOf(sceneOf(`${scene}.packed`)!) === 'lies'

/** Adds a place in a home to a scene: `wish` if it suits the thing, else the nth place that does. */
export function atHome(scene: string, n: number, wish = '') {
  const places = homes[things[scene.split('.')[0]!]!.pose]
  return `${scene}.${places.includes(wish) ? wish : places[n % places.length]}`
}

export const sized = (address: string, width: number, height: number) =>
  stillLife(`${sceneIn(address)}.${width}x${height}`)

/** "|" breaks the line of a horizontal title. */
export const campaign = (title: string, note: string, scene: string) =>
  `/img/words/${[title, note].filter(Boolean).map(encodeURIComponent).join('/')}/${scene}.svg`

/** Picture of a coupon, or of several that are claimed together. `size` is a text such as "698x160". */
export const voucher = (worth: string, condition: string, name: string, ground: Ground, size: string) =>
  `/img/voucher/${[worth, condition, name].map(encodeURIComponent).join('/')}.${ground}.${size}.svg`

/** Picture of a licence, such as 营业执照. */
export const licence = (kind: string, holder: string) =>
  `/img/licence/${encodeURIComponent(kind)}/${encodeURIComponent(holder)}.svg`

export const seal = (character: string, ground: Ground, form: SealForm = 'plain') =>
  `/img/seal/${encodeURIComponent(character)}.${ground}.${form}.svg`

export const icon = (name: string, ink: 'ink' | 'note' | 'red' | 'white') => `/img/icon/${name}.${ink}.svg`

/** One slot of the tab bar: an icon over its name. */
export const slot = (name: string, icon: string, ink: 'note' | 'red') =>
  `/img/slot/${encodeURIComponent(name)}.${icon}.${ink}.svg`

export const ticket = (yuan: number) => `/img/ticket/${yuan}.svg`
