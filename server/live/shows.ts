import { thingsIn } from '../pictures/addresses'
import { showOf, shows, type ShowName } from '../seed/rooms'
import type { Film } from '../seed/films'
import { store } from '../store'
import type { LiveRoom } from './records'

/** Seconds for the workshop, then for the goods itself. */
const [LOOKS, SHOWS] = [13, 11]
const TURN = LOOKS + SHOWS

const moves = ['in', 'left', 'out', 'right'] as const

export const isShow = (name: string): name is ShowName => Object.hasOwn(shows, name)

/** What a room that runs by itself shows, over and over. Its place follows from the clock: all see the same moment. */
export function showFilm(name: ShowName): Film {
  const { mood, scenes, goods } = showOf(name)
  const shots = goods.flatMap(([id], turn) => {
    const [scene, air] = scenes[turn % scenes.length]!
    return [
      { seconds: LOOKS, scene, air, move: moves[turn % 4]!, words: '' },
      {
        seconds: SHOWS,
        // On a dark ground, above the place where people talk.
        scene: `${thingsIn(store.goods.get(id)!.image)}.bark.glow.raised`,
        air: 'none' as const,
        move: moves[(turn + 2) % 4]!,
        words: '',
      },
    ]
  })
  return { mood, shots }
}

/** The goods that is being spoken of; 0 for none. */
export function explainedGoodsId({ show, endedAt, goods }: LiveRoom, now: number) {
  if (!show) return goods.find(({ isExplained }) => isExplained)?.goodsId ?? 0
  const rows = showOf(show).goods
  return endedAt ? 0 : rows[Math.floor(now / TURN) % rows.length]![0]
}
