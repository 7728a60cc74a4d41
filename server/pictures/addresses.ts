import type { Ground } from './grounds'
import { sceneOf } from './scene'
import { poseOf } from './still'
import { things, type Pose } from './things'
import type { SealForm } from './words'

/** Addresses of the pictures that this backend draws; a scene is told as `sceneOf` reads it. */

const SIZE = /\.\d+x\d+$/

/** Each address tells the size of its picture: pages keep room for it before it is there. */
export const stillLife = (scene: string) => `/img/goods/${SIZE.test(scene) ? scene : `${scene}.600x600`}.svg`

/** The scene of such an address, without its size. */
export const sceneIn = (address: string) => address.replace(/^\/img\/goods\/|(\.\d+x\d+)?\.svg$/g, '')

/** The things on such a picture, without ground and light, to show them elsewhere. */
export const thingsIn = (address: string) =>
  (sceneOf(sceneIn(address))?.things ?? [])
    .map(({ name, tone, print }) => [name, tone, print].filter(Boolean).join('.'))
    .join('.')

/** Rooms and tables where a thing looks at home, by how it is placed. */
const homes: Record<Pose, string[]> = {
  stands: ['shelf', 'teatable', 'sill', 'desk', 'kitchen', 'garden', 'bedside'],
  served: ['kitchen'],
  lies: ['planks', 'sheets', 'papers'],
  hangs: ['wall'],
  wall: ['wall'],
  portrait: ['shelf'],
}

export const isPackedFlat = (scene: string) => poseOf(sceneOf(`${scene}.packed`)!) === 'lies'

/** A thing as its owner would photograph it; `wish` is taken where the thing can be put there, else the nth. */
export function atHome(scene: string, n: number, wish = '') {
  const places = homes[things[scene.split('.')[0]!]!.pose]
  return `${scene}.${places.includes(wish) ? wish : places[n % places.length]}`
}

/** The same still life in another size. */
export const sized = (address: string, width: number, height: number) =>
  stillLife(`${sceneIn(address)}.${width}x${height}`)

/** `title` breaks at "|". */
export const campaign = (title: string, note: string, scene: string) =>
  `/img/words/${[title, note].filter(Boolean).map(encodeURIComponent).join('/')}/${scene}.svg`

/** A coupon that is handed out on a page; `size` such as "698x160". */
export const voucher = (worth: string, condition: string, name: string, ground: Ground, size: string) =>
  `/img/voucher/${[worth, condition, name].map(encodeURIComponent).join('/')}.${ground}.${size}.svg`

/** What hangs on the wall of a shop, such as 营业执照. */
export const licence = (kind: string, holder: string) =>
  `/img/licence/${encodeURIComponent(kind)}/${encodeURIComponent(holder)}.svg`

export const seal = (sign: string, ground: Ground, form: SealForm = 'plain') =>
  `/img/seal/${encodeURIComponent(sign)}.${ground}.${form}.svg`

export const icon = (name: string, ink: 'ink' | 'note' | 'red' | 'white') => `/img/icon/${name}.${ink}.svg`

/** One slot of the tab bar: an icon over its name. */
export const slot = (name: string, icon: string, ink: 'note' | 'red') =>
  `/img/slot/${encodeURIComponent(name)}.${icon}.${ink}.svg`

export const ticket = (yuan: number) => `/img/ticket/${yuan}.svg`
