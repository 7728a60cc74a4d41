import type { Ground } from './grounds'

/** Addresses of the pictures that this backend draws; a scene is told as `sceneOf` reads it. */

export const stillLife = (scene: string) => `/img/goods/${scene}.svg`

/** The scene of such an address, without its size. */
export const sceneIn = (address: string) => address.replace(/^\/img\/goods\/|(\.\d+x\d+)?\.svg$/g, '')

/** The same still life in another size. */
export const sized = (address: string, width: number, height: number) =>
  stillLife(`${sceneIn(address)}.${width}x${height}`)

/** `title` breaks at "|". */
export const campaign = (title: string, note: string, scene: string) =>
  `/img/words/${[title, note].filter(Boolean).map(encodeURIComponent).join('/')}/${scene}.svg`

export const seal = (sign: string, ground: Ground) => `/img/seal/${encodeURIComponent(sign)}.${ground}.svg`

export const icon = (name: string, ink: 'ink' | 'note' | 'red' | 'white') => `/img/icon/${name}.${ink}.svg`

/** One slot of the tab bar: an icon over its name. */
export const slot = (name: string, icon: string, ink: 'note' | 'red') =>
  `/img/slot/${encodeURIComponent(name)}.${icon}.${ink}.svg`
