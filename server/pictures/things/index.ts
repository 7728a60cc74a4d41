import { dishes } from '../drawn'
import { ceramics } from './ceramics'
import { gifts } from './gifts'
import { home } from './home'
import { pantry } from './pantry'
import { paper } from './paper'
import { silk } from './silk'
import { people } from './people'
import { signs } from './signs'
import type { Thing } from './thing'

export type { Pose } from './thing'

/** Everything the shop's pictures can show, by the name that addresses use. */
export const things: Record<string, Thing> = {
  ...ceramics,
  ...pantry,
  ...paper,
  ...silk,
  ...home,
  ...gifts,
  ...signs,
  ...people,
  ...dishes,
}
