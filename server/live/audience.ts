import { answerTo, LOOKS_IT_UP } from '../chat/answers'
import { audience, showOf } from '../seed/rooms'
import type { Frame } from '../sockets/frames'
import { store } from '../store'
import { thisSecond } from '../time'
import { priceIn } from './prices'
import { explainedGoodsId } from './shows'

/** Milliseconds between two messages. The first ones come faster, so that a new viewer sees something at once. */
const FIRST = 500
const PACE = [1100, 3200] as const
/** Number of messages with the short delay. */
const QUICK = 4
const ANSWERS_AFTER = 2500
/** Minimum number of simulated viewers in a room. */
const CROWD = 60
const MOST_LIKES = 9
/** Number of recent messages whose texts and authors are not repeated. */
const REMEMBERED = 12

const between = ([from, to]: readonly [number, number]) => from + Math.random() * (to - from)
const pick = <Value>(values: readonly Value[]) => values[Math.floor(Math.random() * values.length)]!

/**
 * Starts the simulated viewers of a simulated live room. While real users watch, they enter, write about the goods and
 * send likes. The anchor's assistant answers the questions of users.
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
