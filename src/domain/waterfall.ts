/** Which of the two columns a card stands in: 0 left, 1 right. */
type Side = 0 | 1

interface PictureRule {
  /** Width of a card; all lengths here are in one unit. */
  width: number
  min: number
  max: number
}

/** A picture keeps its proportions within limits; one that is unknown is square. */
export function pictureHeight(rule: PictureRule, size: { width: number; height: number } | null) {
  if (!size?.width || !size.height) return rule.width
  return Math.min(rule.max, Math.max(rule.min, (rule.width * size.height) / size.width))
}

/** How much more than its height a column's last card may stick out before it changes over. */
const SLACK = [10, 0] as const

/**
 * Deals a batch of cards out to two columns that already have some height. The first two stand side by side, each
 * further one goes to the shorter column, and what then sticks out at the end changes over. Only cards of the batch
 * move: those that somebody may be looking at stay.
 */
export function dealCards(columns: readonly [number, number], cards: readonly number[]): Side[] {
  const heights = [...columns]
  const dealt: [number[], number[]] = [[], []]
  const sides = cards.map((height, card) => {
    const side: Side = card < 2 ? (card as Side) : heights[0]! > heights[1]! ? 1 : 0
    heights[side]! += height
    dealt[side].push(card)
    return side
  })
  for (;;) {
    const long: Side = heights[0]! > heights[1]! ? 0 : 1
    const short: Side = long ? 0 : 1
    const last = dealt[long].pop()
    if (last === undefined || heights[long]! - heights[short]! <= cards[last]! + SLACK[long]) return sides
    sides[last] = short
    heights[long]! -= cards[last]!
    heights[short]! += cards[last]!
    dealt[short].push(last)
  }
}

/** Whether a new list is the old one with more behind it. A page may have made its records anew on the way. */
export function continues(before: readonly unknown[], now: readonly unknown[]) {
  return (
    before.length <= now.length &&
    before.every((item, index) => item === now[index] || JSON.stringify(item) === JSON.stringify(now[index]))
  )
}

interface CardSize {
  /** Width of its picture by its height. It stays once the card has its place: a late picture moves nothing. */
  ratio: number
  height: number
}

interface WaterfallCard<Item> extends CardSize {
  item: Item
  side: Side
}

/** What a batch measures: the columns as they stand, and its own cards. */
export interface Measured {
  columns: readonly [number, number]
  cards: readonly CardSize[]
}

/** So many cards fill a screen: they are not to wait for those below it. */
const FIRST = 4

export type MeasureBatch<Item> = (batch: Item[], isFirst: boolean) => Promise<Measured>

interface Waterfall<Item> {
  cards: WaterfallCard<Item>[]
  /** Changes whenever the cards begin anew. */
  generation: number
  /** Takes the whole list as it is now. Cards that are already there keep their place when it goes on. */
  take(items: readonly Item[]): Promise<void>
}

/**
 * Cards of a batch are all there before the first has its place. Who scrolls faster than they are drawn makes the next
 * batch no longer.
 */
const BATCH = 20

/**
 * The life of a waterfall: each item of the latest list gets exactly one card, whatever arrives while others are
 * still being measured. The cards of an old list stay until those of the new one are ready.
 */
export function waterfall<Item>(
  measure: MeasureBatch<Item>,
  placed: () => void | Promise<void>,
): Waterfall<Item> {
  let taken: readonly Item[] = []
  let count = 0
  let run = 0
  let isRunning = false

  /** One batch at a time, to the end of whatever list is the latest. */
  async function place(list: Waterfall<Item>) {
    while (count < taken.length) {
      const mine = run
      const batch = taken.slice(count, count + (count ? BATCH : FIRST))
      const { columns, cards } = await measure(batch, count === 0)
      if (mine !== run) continue
      const sides = dealCards(
        columns,
        cards.map((card) => card.height),
      )
      if (count === 0) {
        list.cards = []
        list.generation++
      }
      // The list may have been handed in again with records of its own since the batch began.
      cards.forEach((card, n) => list.cards.push({ ...card, item: taken[count + n]!, side: sides[n]! }))
      count += batch.length
      await placed()
    }
  }

  return {
    cards: [],
    generation: 0,
    async take(items) {
      if (!continues(taken, items)) {
        run++
        count = 0
      }
      taken = [...items]
      if (!taken.length) this.cards = []
      for (let n = 0; n < count; n++) this.cards[n]!.item = taken[n]!
      if (count === taken.length) await placed()
      else if (!isRunning) {
        isRunning = true
        await place(this)
        isRunning = false
      }
    },
  }
}
