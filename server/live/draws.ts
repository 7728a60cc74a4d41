import { maskNumber } from '../../src/domain/text'
import { timeToDate } from '../../src/domain/time'
import { refuse, type Handlers } from '../call'
import { giveLivePrize } from '../prizes/prizes'
import { audience, showOf } from '../seed/rooms'
import { findUser, store } from '../store'
import type { LiveDraw, LiveRoom, Winner } from './records'
import { findRoom, isLive, canFilm } from './rooms'
import { isFollowed } from './watching'

/** Seconds between the end of a draw and the choice of its winners. */
const DRAW_DELAY = 4
/** Maximum time that a draw stays the current one after its winners were chosen, in seconds. */
const RESULT_TIME = 300
const CURRENT = 1
const NONE = 0
const OPEN = 1
const CLOSED = 2
const NOT_DRAWN = '0000-00-00 00:00:00'
const SIMULATED_PLAYERS = 5

export interface DrawPlan {
  word: string
  minutes: number
  winners: number
  /** Names of simulated viewers who take part. */
  others?: string[]
}

const endOf = ({ at, minutes }: LiveDraw) => at + minutes * 60

function shuffle<Row>(rows: Row[]) {
  const rest = [...rows]
  return rows.map(() => rest.splice(Math.floor(Math.random() * rest.length), 1)[0]!)
}

const currentDraw = (room: LiveRoom, now: number) =>
  [...store.liveDraws.values()].findLast(
    ({ roomId, isClosed, drawnAt }) =>
      roomId === room.id && !isClosed && (!drawnAt || now < drawnAt + RESULT_TIME),
  )

export function startDraw(room: LiveRoom, { word, minutes, winners, others = [] }: DrawPlan, now: number) {
  for (const [id, draw] of store.liveDraws) {
    if (draw.roomId !== room.id) continue
    if (!draw.drawnAt) draw.isClosed = true
    // A simulated room can start draws all day, so those that no user has joined are deleted.
    if (!draw.joined.length) store.liveDraws.delete(id)
  }
  const draw: LiveDraw = {
    id: ++store.lastId,
    roomId: room.id,
    word,
    at: now,
    minutes,
    winners,
    joined: [],
    others,
    drawnAt: 0,
    won: [],
    isClosed: false,
  }
  store.liveDraws.set(draw.id, draw)
  return draw
}

export function completeDraws(now: number) {
  for (const draw of store.liveDraws.values()) {
    if (draw.drawnAt || draw.isClosed || now < endOf(draw) + DRAW_DELAY) continue
    const room = store.liveRooms.get(draw.roomId)
    if (!room) {
      draw.isClosed = true
      continue
    }
    draw.drawnAt = endOf(draw) + DRAW_DELAY
    const members = draw.joined.filter(({ userId }) => store.users.some(({ id }) => id === userId))
    const all: Winner[] = [...members, ...draw.others.map((name) => ({ name }))]
    draw.won = shuffle(all).slice(0, draw.winners)
    for (const winner of draw.won) if ('userId' in winner) giveLivePrize(winner.userId, draw, room)
  }
}

const findDraw = (id: unknown) => store.liveDraws.get(Number(id)) ?? refuse('活动不存在')

function winnerRow(winner: Winner) {
  // Simulated viewers have no mobile numbers, so these are made from their names.
  if ('name' in winner) {
    const number = [...winner.name].reduce((sum, letter) => (sum * 31 + letter.codePointAt(0)!) % 1e4, 7)
    return { nickname: winner.name, mobile: `139****${String(number).padStart(4, '0')}` }
  }
  const user = findUser(winner.userId)
  return { nickname: user?.nickname ?? '', mobile: maskNumber(user?.mobile ?? '') }
}

export const draws: Handlers = {
  'live.draw_state'({ live_id }, { now }) {
    const room = findRoom(live_id)
    const plan = room.show && showOf(room.show).draw
    const draw =
      currentDraw(room, now) ??
      (plan && isLive(room)
        ? startDraw(room, { ...plan, minutes: 5, others: shuffle(audience).slice(0, SIMULATED_PLAYERS) }, now)
        : undefined)
    if (!draw) return { state: NONE }
    const { id, at, minutes, word } = draw
    return { id, state: CURRENT, start_at: at, time_interval: minutes, auth_token: word }
  },

  'live.draw'({ id }, call) {
    const user = call.requireUser()
    const draw = findDraw(id)
    const { joined, others, won, word, drawnAt, isClosed } = draw
    const hasJoined = joined.some(({ userId }) => userId === user.id)
    const hasWon = won.some((winner) => 'userId' in winner && winner.userId === user.id)
    return {
      status: isClosed ? CLOSED : OPEN,
      publish_time: drawnAt ? timeToDate(drawnAt) : NOT_DRAWN,
      auth_token: word,
      ...(hasJoined && { join: { user_id: user.id, status: hasWon ? 1 : 0 } }),
      join_numbers: joined.length + others.length,
      winnings: won.map(winnerRow),
    }
  },

  'live.draw_join'({ id }, call) {
    const user = call.requireUser()
    const draw = findDraw(id)
    if (draw.joined.some(({ userId }) => userId === user.id)) return
    if (draw.isClosed || call.now >= endOf(draw)) refuse('活动已结束')
    const room = findRoom(draw.roomId)
    if (canFilm(user, room)) refuse('不能参加自己的活动')
    if (!isFollowed(room, user)) refuse('请先关注当前直播间')
    draw.joined.push({ userId: user.id })
  },
}
