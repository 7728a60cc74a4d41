import { beforeEach, expect, test, vi } from 'vitest'
import { pagedList, type LoadPage } from './pagedList'

type Answer = (rows: string[] | false) => Promise<void>

let asked: number[]
let answers: Answer[]

const load: LoadPage<string> = (page) => {
  asked.push(page)
  return new Promise((resolve) => {
    answers.push(async (rows) => {
      resolve(rows)
      await new Promise((done) => setTimeout(done))
    })
  })
}

beforeEach(() => {
  asked = []
  answers = []
})

async function opened(first: string[] | false) {
  const list = pagedList<string>(2)
  void list.start(load)
  await answers[0]!(first)
  return list
}

test('loads page after page, also after short ones, until one is empty', async () => {
  const list = await opened(['a', 'b'])
  void list.loadMore()
  void list.loadMore()
  await answers[1]!(['c'])
  void list.loadMore()
  await answers[2]!([])
  void list.loadMore()
  expect(asked).toEqual([1, 2, 3])
  expect(list).toMatchObject({ rows: ['a', 'b', 'c'], state: 'end' })
})

test('ends the list after an empty first page', async () => {
  const list = await opened([])
  void list.loadMore()
  expect(asked).toEqual([1])
  expect(list).toMatchObject({ rows: [], state: 'end' })
})

test('repeats a failed page instead of skipping it', async () => {
  const list = await opened(['a', 'b'])
  void list.loadMore()
  await answers[1]!(false)
  expect(list).toMatchObject({ rows: ['a', 'b'], state: 'failed' })
  void list.loadMore()
  await answers[2]!(['c', 'd'])
  expect(asked).toEqual([1, 2, 2])
  expect(list).toMatchObject({ rows: ['a', 'b', 'c', 'd'], state: 'idle' })
})

test('marks the list as failed if loading throws an error', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const list = pagedList<string>()
  await list.start(() => Promise.reject(new Error('unreadable')))
  expect(list.state).toBe('failed')
})

test('ignores the late reply for another tab', async () => {
  const list = await opened(['a', 'b'])
  void list.loadMore()
  void list.start()
  expect(list.rows).toEqual([])
  await answers[2]!(['x', 'y'])
  await answers[1]!(['c', 'd'])
  expect(list).toMatchObject({ rows: ['x', 'y'], state: 'idle' })
  void list.loadMore()
  expect(asked).toEqual([1, 2, 1, 2])
})

test('keeps the rows during a refresh, and after a failed one', async () => {
  const list = await opened(['a', 'b'])
  void list.refresh()
  expect(list.rows).toEqual(['a', 'b'])
  await answers[1]!(false)
  expect(list).toMatchObject({ rows: ['a', 'b'], state: 'idle' })
  void list.refresh()
  await answers[2]!(['new', 'a'])
  expect(list.rows).toEqual(['new', 'a'])
})

test('keeps the length of a reloaded list, and continues after it', async () => {
  const sizes: number[] = []
  const list = pagedList<string>(2)
  await list.start(async (page, size) => {
    sizes.push(size)
    return Array.from({ length: size }, (_, index) => `${page}-${index}`)
  })
  await list.loadMore()
  await list.reload()
  expect(list.rows).toHaveLength(4)
  await list.loadMore()
  expect(sizes).toEqual([2, 2, 2, 2, 2])
  expect(list.rows.at(-1)).toBe('3-1')
})

test('does not repeat rows that have moved to the next page', async () => {
  const all = ['a', 'b', 'c', 'd']
  const list = pagedList<{ id: string }>(2)
  await list.start(async (page, size) => all.slice((page - 1) * size, page * size).map((id) => ({ id })))
  all.unshift('new')
  await list.loadMore()
  expect(list.rows.map(({ id }) => id)).toEqual(['a', 'b', 'c'])
  const row = list.rows[0]!
  await list.reload()
  expect(list.rows.map(({ id }) => id)).toEqual(['new', 'a', 'b', 'c'])
  expect(list.find(row), 'the row that has replaced it').toBe(list.rows[1])
})
