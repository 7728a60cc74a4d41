import type { Brush } from '../brush'
import type { Material, Shades } from '../shades'

/**
 * How a thing is placed: it `stands` on a table, `lies` seen from above, `hangs` from a cord, is flat on a `wall`, is
 * `served`, seen from higher than what stands, or is a `portrait` that begins at the lower edge.
 */
export type Pose = 'stands' | 'lies' | 'hangs' | 'wall' | 'served' | 'portrait'

/**
 * A thing that pictures can show. Its middle is at x = 0, its foot at y = 0. Cups and pots are drawn in millimetres, so
 * that a cup is smaller than a pot beside it.
 */
export interface Thing {
  wide: number
  tall: number
  pose: Pose
  /** Colour if the address names none. */
  tone: Material
  draw(brush: Brush, tone: Shades, name: Material): string
  /** Outline of a shadow that is drawn behind the thing, for things that do not stand. */
  outline?: string
  /** Width at the table, for things that stand flat on it, such as boxes. */
  base?: number
  /** Separate places at which the thing touches the table, as "x,width x,width,y". */
  feet?: string
}

type Draw = Thing['draw']

const posed =
  (pose: Pose) =>
  (wide: number, tall: number, tone: Material, draw: Draw, outline?: string): Thing => ({
    wide,
    tall,
    pose,
    tone,
    draw,
    outline,
  })

export const standing = posed('stands')
export const standingFlat = (
  wide: number,
  tall: number,
  tone: Material,
  draw: Draw,
  base = wide * 0.94,
): Thing => ({
  ...standing(wide, tall, tone, draw),
  base,
})
/** For several things that stand apart, or one with legs. */
export const onFeet = (feet: string, thing: Thing): Thing => ({ ...thing, base: undefined, feet })

export const lying = posed('lies')
export const hanging = posed('hangs')
export const onWall = posed('wall')
