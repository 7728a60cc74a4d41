import { findAnswer } from '../chat/answers'
import { audience, showOf } from '../seed/rooms'
import type { Frame } from '../sockets/frames'
import { store } from '../store'
import { thisSecond } from '../time'
import { priceFunctionFor } from './prices'
import { explainedGoodsId } from './shows'

/**
 * Milliseconds between two actions of the simulated viewers. The first ones come faster, so that the first viewer sees
 * something at once.
 */
const FIRST_DELAY = 500
const MESSAGE_DELAY = [1100, 3200] as const
/** Number of messages with the short delay. */
const QUICK_MESSAGES = 4
const ANSWER_DELAY = 2500
const MIN_VIEWERS = 60
const MAX_LIKES = 9
/** Number of recent messages whose texts and authors are not repeated. */
const MAX_REMEMBERED = 12

const randomBetween = ([from, to]: readonly [number, number]) => from + Math.random() * (to - from)
const pickRandom = <Value>(values: readonly Value[]) => values[Math.floor(Math.random() * values.length)]!

/**
 * Starts the simulated viewers of a simulated live room. They enter, write messages and send likes, but only while real
 * users watch. The anchor's assistant answers some questions of users.
 */
export function startAudience(roomId: number, send: (frame: Frame) => void) {
  const room = store.liveRooms.get(roomId)
  if (!room?.show || room.endedAt) return
  const { goods, lines } = showOf(room.show)
  const recentTexts: string[] = []
  const recentAuthors: string[] = []
  let actionCount = 0
  let timer = setTimeout(act, FIRST_DELAY)
  let answerTimer: NodeJS.Timeout | undefined

  function writeMessage() {
    const now = explainedGoodsId(room!, thisSecond())
    const ofGoods = goods.find(([id]) => id === now)?.[1] ?? []
    const content = pickRandom(
      (Math.random() < 0.6 ? ofGoods : lines).filter((line) => !recentTexts.includes(line)),
    )
    if (!content) return
    const username = pickRandom(audience.filter((name) => !recentAuthors.includes(name)))
    recentTexts.push(content)
    recentAuthors.push(username)
    if (recentTexts.length > MAX_REMEMBERED) [recentTexts, recentAuthors].forEach((all) => all.shift())
    send({ type: 'text', username, content })
  }

  function act() {
    if (room!.endedAt || room!.isStopped) return
    const likes = store.liveLikes.get(roomId) ?? 0
    store.liveLikes.set(roomId, likes + Math.floor(Math.random() * MAX_LIKES))
    if (actionCount >= QUICK_MESSAGES && Math.random() < 0.3) {
      room!.views++
      send({ type: 'entry', username: pickRandom(audience) })
    } else writeMessage()
    timer = setTimeout(act, ++actionCount < QUICK_MESSAGES ? FIRST_DELAY : randomBetween(MESSAGE_DELAY))
  }

  return {
    size: MIN_VIEWERS + (roomId % 7) * 11,
    answerQuestion(question: string) {
      const now = thisSecond()
      const goods = store.goods.get(explainedGoodsId(room, now))
      const merchant = store.merchants.get(goods?.merchantId ?? 0)
      if (!goods || !merchant) return
      const context = { merchant, userId: 0, goods, now, priceOf: priceFunctionFor(room) }
      const content = findAnswer(question, context)
      if (!content) return
      clearTimeout(answerTimer)
      answerTimer = setTimeout(send, ANSWER_DELAY, { type: 'text', username: '主播小助理', content })
    },
    stop() {
      clearTimeout(timer)
      clearTimeout(answerTimer)
    },
  }
}
