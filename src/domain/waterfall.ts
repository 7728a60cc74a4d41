/** Column of a card: 0 left, 1 right. */
type Side = 0 | 1

interface PictureRule {
  /** Width of a card. `min` and `max`, the limits for the height of its picture, have the same unit. */
  width: number
  min: number
  max: number
}

/** Height of a picture on its card. Its proportions are kept within limits. A picture of unknown size is square. */
export function pictureHeight(rule: PictureRule, size: { width: number; height: number } | null) {
  if (!size?.width || !size.height) return rule.width
  return Math.min(rule.max, Math.max(rule.min, (rule.width * size.height) / size.width))
}

/**
 * The last card of the longer column moves to the other one if the columns differ by more than its height and this
 * tolerance, by column.
 */
const TOLERANCE = [10, 0] as const

/**
 * Divides a batch of cards between two columns that already have some height. The first two cards stand side by side,
 * each other one goes to the shorter column. Then cards at the end of the longer column may move, see `TOLERANCE`.
 * Cards of earlier batches do not move, because the user may be looking at them.
 */
export function assignColumns(columns: readonly [number, number], cards: readonly number[]): Side[] {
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
    if (last === undefined || heights[long]! - heights[short]! <= cards[last]! + TOLERANCE[long]) return sides
    sides[last] = short
    heights[long]! -= cards[last]!
    heights[short]! += cards[last]!
    dealt[short].push(last)
  }
}

/** The content of an item without its numbers and marks, such as views and 收藏, but with its ids. */
const contentOf = (item: unknown) =>
  JSON.stringify(item, (key, value: unknown) =>
    typeof value === 'boolean' || (typeof value === 'number' && !key.endsWith('id')) ? undefined : value,
  )

/**
 * Whether a new list begins with the whole old one. Items are also compared by content, because they may have been
 * created again.
 */
export function isContinued(before: readonly unknown[], now: readonly unknown[]) {
  return (
    before.length <= now.length &&
    before.every((item, index) => item === now[index] || contentOf(item) === contentOf(now[index]))
  )
}

interface CardSize {
  /**
   * Width of the picture divided by its height. It is fixed once the card has its place, so that a late picture moves
   * nothing.
   */
  ratio: number
  height: number
}

interface WaterfallCard<Item> extends CardSize {
  item: Item
  side: Side
}

/** Result of measuring a batch: the heights of the columns before it, and the sizes of its cards. */
export interface Measured {
  columns: readonly [number, number]
  cards: readonly CardSize[]
}

/** Number of cards in the first batch. Few, so that they appear early. */
const FIRST_BATCH = 4

export type MeasureBatch<Item> = (batch: Item[], isFirst: boolean) => Promise<Measured>

interface Waterfall<Item> {
  cards: WaterfallCard<Item>[]
  /** Increases when the first cards of a new list are shown. */
  generation: number
  /** Sets the whole list. If it only has additional items at its end, the present cards keep their places. */
  setItems(items: readonly Item[]): Promise<void>
}

/**
 * Maximum number of cards in a batch. A batch is shown only after all its cards are measured, so it must stay small
 * even during fast scrolling.
 */
const BATCH_SIZE = 20

/**
 * State of a list in two columns. Each item of the latest list gets exactly one card, even if the list changes while
 * cards are measured. The cards of an old list stay until the first batch of the new one is ready, unless the new one is
 * empty.
 */
export function waterfall<Item>(
  measure: MeasureBatch<Item>,
  onPlaced: () => void | Promise<void>,
): Waterfall<Item> {
  let latestItems: readonly Item[] = []
  let count = 0
  let run = 0
  let isRunning = false

  /** Places one batch after another until the latest list is complete. */
  async function place(list: Waterfall<Item>) {
    while (count < latestItems.length) {
      const currentRun = run
      const batch = latestItems.slice(count, count + (count ? BATCH_SIZE : FIRST_BATCH))
      const { columns, cards } = await measure(batch, count === 0)
      if (currentRun !== run) continue
      const sides = assignColumns(
        columns,
        cards.map((card) => card.height),
      )
      if (count === 0) {
        list.cards = []
        list.generation++
      }
      // Use the items of the latest list: they may have been created again since the batch began.
      cards.forEach((card, n) => list.cards.push({ ...card, item: latestItems[count + n]!, side: sides[n]! }))
      count += batch.length
      await onPlaced()
    }
  }

  return {
    cards: [],
    generation: 0,
    async setItems(items) {
      if (!isContinued(latestItems, items)) {
        run++
        count = 0
      }
      latestItems = [...items]
      if (!latestItems.length) this.cards = []
      for (let n = 0; n < count; n++) this.cards[n]!.item = latestItems[n]!
      if (count === latestItems.length) await onPlaced()
      else if (!isRunning) {
        isRunning = true
        await place(this)
        isRunning = false
      }
    },
  }
}
