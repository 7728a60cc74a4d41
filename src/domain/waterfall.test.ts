import { expect, test, vi } from 'vitest'
import { isContinued, assignColumns, pictureHeight, waterfall, type Measured } from './waterfall'

test.each([
  [{ width: 1000, height: 100 }, 270],
  [{ width: 100, height: 1000 }, 480],
  [{ width: 684, height: 800 }, 400],
  [{ width: 0, height: 0 }, 342],
  [null, 342],
])('shows a picture of %j with a height of %d', (size, height) => {
  expect(pictureHeight({ width: 342, min: 270, max: 480 }, size)).toBe(height)
})

test.each([
  { what: 'a single card', columns: [0, 0], cards: [300], sides: [0] },
  {
    what: 'columns of equal height',
    columns: [0, 0],
    cards: [300, 300, 300],
    sides: [0, 1, 0],
  },
  {
    what: 'columns of different heights',
    columns: [0, 0],
    cards: [400, 200, 300, 100],
    sides: [0, 1, 1, 0],
  },
  { what: 'the first two cards of a batch', columns: [310, 300], cards: [250, 250], sides: [0, 1] },
  {
    what: 'left column too long',
    columns: [720, 700],
    cards: [280],
    sides: [1],
  },
  {
    what: 'left column within the tolerance',
    columns: [710, 700],
    cards: [290],
    sides: [0],
  },
  {
    what: 'right column too long',
    columns: [600, 701],
    cards: [100, 299],
    sides: [0, 0],
  },
  {
    what: 'right column just short enough',
    columns: [600, 700],
    cards: [100, 300],
    sides: [0, 1],
  },
] as const)('divides cards between the columns: $what', ({ columns, cards, sides }) => {
  expect(assignColumns([columns[0], columns[1]], cards)).toEqual(sides)
})

test('keeps the difference between the columns below the height of a card', () => {
  const columns: [number, number] = [0, 0]
  let seed = 7
  const next = (below: number) => (seed = (seed * 48271) % 2147483647) % below
  for (let batch = 0; batch < 200; batch++) {
    const cards = Array.from({ length: 1 + next(12) }, () => 270 + next(400))
    assignColumns(columns, cards).forEach((side, card) => (columns[side] += cards[card]!))
    expect(Math.abs(columns[0] - columns[1])).toBeLessThanOrEqual(680)
  }
})

test('recognises a continued list by its records, also if they are new objects', () => {
  const [a, b, c] = [1, 2, 3].map((id) => ({ id, views: 7, is_collection: false }))
  expect(isContinued([a, b], [a, { id: 2, views: 8, is_collection: true }, c])).toBe(true)
  expect(isContinued([a, b], [a, c, b])).toBe(false)
  expect(isContinued([a, b], [a])).toBe(false)
})

/** A waterfall whose batches are measured when the test calls `measured`. */
function slowWaterfall() {
  const waiting: (() => Promise<void>)[] = []
  const placed = vi.fn()
  const list = waterfall<string>(
    (batch) =>
      new Promise<Measured>((done) =>
        waiting.push(async () => {
          done({ columns: [0, 0], cards: batch.map(() => ({ ratio: 1, height: 1 })) })
          await new Promise((next) => setTimeout(next))
        }),
      ),
    placed,
  )
  return {
    list,
    placed,
    measured: () => waiting.shift()!(),
    shown: () => list.cards.map((card) => card.item),
  }
}

test('places items that are added during a measurement after the batch, and only once', async () => {
  const { list, measured, shown, placed } = slowWaterfall()
  void list.setItems(['a', 'b'])
  void list.setItems(['a', 'b', 'c'])
  void list.setItems(['a', 'b', 'c', 'd'])
  await measured()
  expect(shown()).toEqual(['a', 'b'])
  await measured()
  expect(shown()).toEqual(['a', 'b', 'c', 'd'])
  expect(placed).toHaveBeenCalledTimes(2)
})

test('places a long list in batches', async () => {
  const { list, measured, shown } = slowWaterfall()
  const items = Array.from({ length: 30 }, (_, n) => String(n))
  void list.setItems(items)
  for (const count of [4, 24, 30]) {
    await measured()
    expect(shown()).toEqual(items.slice(0, count))
  }
})

test('replaces a list that is still being measured', async () => {
  const { list, measured, shown } = slowWaterfall()
  void list.setItems(['a'])
  await measured()
  void list.setItems(['a', 'b'])
  void list.setItems(['x', 'y'])
  await measured()
  expect(shown()).toEqual(['a'])
  await measured()
  expect(shown()).toEqual(['x', 'y'])
  void list.setItems([])
  expect(shown()).toEqual([])
})
