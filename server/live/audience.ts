import { answerTo, LOOKS_IT_UP } from '../chat/answers'
import { audience, showOf } from '../seed/rooms'
import type { Frame } from '../sockets/frames'
import { store } from '../store'
import { thisSecond } from '../time'
import { priceIn } from './prices'
import { explainedGoodsId } from './shows'

/** Milliseconds between two of their deeds; whoever comes in hears something at once. */
const FIRST = 500
const PACE = [1100, 3200] as const
/** The first of them talk at once. */
const QUICK = 4
const ANSWERS_AFTER = 2500
/** How many people there are for each one who watches for real. */
const CROWD = 60
const MOST_LIKES = 9
/** Nobody speaks again, or says the same, within so many lines. */
const REMEMBERED = 12

const between = ([from, to]: readonly [number, number]) => from + Math.random() * (to - from)
const pick = <Value>(values: readonly Value[]) => values[Math.floor(Math.random() * values.length)]!

/**
 * The people in a room that runs by itself: they come in, talk of what is being shown, and like it, as long as somebody is
 * there to see it. Whoever asks something is answered by the anchor's helper.
 */
export function startAudience(roomId: number, tell: (frame: Frame) => void) {
  const room = store.liveRooms.get(roomId)
  if (!room?.show || room.endedAt) return
  const { goods, lines } = showOf(room.show)
  const said: string[] = []
  const spoken: string[] = []
  let deeds = 0
  let timer = setTimeout(act, FIRST)
  let answering: NodeJS.Timeout | undefined

  function speak() {
    const now = explainedGoodsId(room!, thisSecond())
    const ofGoods = goods.find(([id]) => id === now)?.[1] ?? []
    const content = pick((Math.random() < 0.6 ? ofGoods : lines).filter((line) => !said.includes(line)))
    if (!content) return
    const username = pick(audience.filter((name) => !spoken.includes(name)))
    said.push(content)
    spoken.push(username)
    if (said.length > REMEMBERED) [said, spoken].forEach((all) => all.shift())
    tell({ type: 'text', username, content })
  }

  function act() {
    if (room!.endedAt || room!.isStopped) return
    const likes = store.liveLikes.get(roomId) ?? 0
    store.liveLikes.set(roomId, likes + Math.floor(Math.random() * MOST_LIKES))
    if (deeds >= QUICK && Math.random() < 0.3) {
      room!.views++
      tell({ type: 'entry', username: pick(audience) })
    } else speak()
    timer = setTimeout(act, ++deeds < QUICK ? FIRST : between(PACE))
  }

  return {
    size: CROWD + (roomId % 7) * 11,
    hear(question: string) {
      const explained = store.goods.get(explainedGoodsId(room, thisSecond()))
      const merchant = store.merchants.get(explained?.merchantId ?? 0)
      if (!explained || !merchant) return
      const line = { id: '', userId: 0, merchantId: merchant.id, from: 'consumer' as const, isRead: true }
      const card = { ...line, kind: 'goods' as const, msg: JSON.stringify({ id: explained.id }), at: 0 }
      const asked = { ...line, kind: 'text' as const, msg: question, at: 0 }
      const { kind, msg } = answerTo(merchant, [card, asked], thisSecond(), priceIn(room))
      if (kind !== 'text' || msg === LOOKS_IT_UP) return
      clearTimeout(answering)
      answering = setTimeout(tell, ANSWERS_AFTER, { type: 'text', username: '主播小助理', content: msg })
    },
    leave() {
      clearTimeout(timer)
      clearTimeout(answering)
    },
  }
}
