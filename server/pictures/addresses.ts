import type { Ground } from './grounds'

/** Addresses of the pictures that this backend draws; a scene is told as `sceneOf` reads it. */

export const stillLife = (scene: string) => `/img/goods/${scene}.svg`

/** `title` breaks at "|". */
export const campaign = (title: string, note: string, scene: string) =>
  `/img/words/${[title, note].filter(Boolean).map(encodeURIComponent).join('/')}/${scene}.svg`

export const seal = (sign: string, ground: Ground) => `/img/seal/${encodeURIComponent(sign)}.${ground}.svg`

export const icon = (name: string, ink: 'ink' | 'note' | 'red' | 'white') => `/img/icon/${name}.${ink}.svg`

/** One slot of the tab bar: an icon over its name. */
export const slot = (name: string, icon: string, ink: 'note' | 'red') =>
  `/img/slot/${encodeURIComponent(name)}.${icon}.${ink}.svg`
