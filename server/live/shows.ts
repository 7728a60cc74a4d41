import { thingsIn } from '../pictures/addresses'
import { showOf, shows, type ShowName } from '../seed/rooms'
import type { Film } from '../seed/films'
import { store } from '../store'
import type { LiveRoom } from './records'

/** How long a scene is shown, and then an item, in seconds. */
const [WORKSHOP_TIME, GOODS_TIME] = [13, 11]
const ROUND_TIME = WORKSHOP_TIME + GOODS_TIME

const moves = ['in', 'left', 'out', 'right'] as const

export const isShow = (name: string): name is ShowName => Object.hasOwn(shows, name)

/**
 * The film of a simulated room. In a live stream it repeats, and its position depends on the clock, so that all viewers
 * see the same.
 */
export function showFilm(name: ShowName): Film {
  const { mood, scenes, goods } = showOf(name)
  const shots = goods.flatMap(([id], turn) => {
    const [scene, air] = scenes[turn % scenes.length]!
    return [
      { seconds: WORKSHOP_TIME, scene, air, move: moves[turn % 4]!, words: '' },
      {
        seconds: GOODS_TIME,
        // Shows the item on a dark background, above the messages of the viewers.
        scene: `${thingsIn(store.goods.get(id)!.image)}.bark.glow.raised`,
        air: 'none' as const,
        move: moves[(turn + 2) % 4]!,
        words: '',
      },
    ]
  })
  return { mood, shots }
}

/** Id of the goods that a live room presents; 0 for none. */
export function explainedGoodsId({ show, endedAt, goods }: LiveRoom, now: number) {
  if (endedAt) return 0
  if (!show) return goods.find(({ isExplained }) => isExplained)?.goodsId ?? 0
  const rows = showOf(show).goods
  return rows[Math.floor(now / ROUND_TIME) % rows.length]![0]
}
