import { dishes } from '../drawn'
import { art } from './art'
import { ceramics } from './ceramics'
import { craft } from './craft'
import { vessels } from './forms'
import { gifts } from './gifts'
import { home } from './home'
import { pantry } from './pantry'
import { paper } from './paper'
import { silk } from './silk'
import { treats } from './treats'
import { people } from './people'
import { play } from './play'
import { room } from './room'
import { signs } from './signs'
import { wear } from './wear'
import type { Thing } from './thing'

export type { Pose } from './thing'

/** Things that pictures can show, by their names in addresses. */
export const things: Record<string, Thing> = {
  ...ceramics,
  ...vessels,
  ...pantry,
  ...treats,
  ...art,
  ...paper,
  ...silk,
  ...wear,
  ...home,
  ...room,
  ...gifts,
  ...play,
  ...craft,
  ...signs,
  ...people,
  ...dishes,
}
