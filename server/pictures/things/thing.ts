import type { Brush } from '../brush'
import type { Material, Shades } from '../shades'

/**
 * How a thing is placed: it `stands` on a table, `lies` seen from above, `hangs` from a cord, is flat on a `wall`, is
 * `served`, seen from higher than what stands, or is a `portrait` that begins at the lower edge.
 */
export type Pose = 'stands' | 'lies' | 'hangs' | 'wall' | 'served' | 'portrait'

/**
 * A thing that the shop's pictures show. It is drawn in millimetres, so that a cup beside a pot has the right size:
 * its middle at x = 0, its foot at y = 0.
 */
export interface Thing {
  wide: number
  tall: number
  pose: Pose
  /** The colour it has when a picture asks for none. */
  tone: Material
  draw(brush: Brush, tone: Shades, name: Material): string
  /** What throws the shadow of a thing that lies or hangs; those of several parts draw their own. */
  outline?: string
  /** How wide it is where it touches the table, if it stands flat on it as boxes do. */
  base?: number
  /** Where it touches the table if that is not in its middle, as "x,width x,width,y". */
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
/** Several things that stand apart, or one with legs. */
export const onFeet = (feet: string, thing: Thing): Thing => ({ ...thing, base: undefined, feet })

export const lying = posed('lies')
export const hanging = posed('hangs')
export const onWall = posed('wall')
