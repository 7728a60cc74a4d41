import { expect, test } from 'vitest'
import { selectionAfterScroll, findRegion, regionName, regionTree, type RegionPath } from './region'
import rows from './regions.json'

const tree = regionTree(rows)
const cities = tree.flatMap((province) => province.children)
const districts = cities.flatMap((city) => city.children)

test('contains all regions, each with its own id', () => {
  expect([tree.length, cities.length, districts.length]).toEqual([34, 366, 3242])
  const ids = [...tree, ...cities, ...districts].map((one) => one.value)
  expect(new Set(ids).size).toBe(ids.length)
  expect(cities.filter((city) => !city.children.length)).toEqual([])
})

test.each([
  [110101, '北京市-北京市-东城区'],
  ['920106', '北京市-北京市-北进'],
  [920105, '台湾省-澎湖县- 澎湖县'],
  [442099, '广东省-中山市-中山市'],
])('finds the name of region %s: %s', (id, name) => {
  expect(regionName(tree, findRegion(tree, id)!)).toBe(name)
})

test.each<[string, RegionPath, RegionPath, string]>([
  ['another province', [0, 0, 5], [4, 0, 5], '内蒙古自治区-呼和浩特市-新城区'],
  ['another city', [4, 0, 5], [4, 1, 5], '内蒙古自治区-包头市-东河区'],
  ['another district', [4, 1, 5], [4, 1, 0], '内蒙古自治区-包头市-市辖区'],
])('selects a district after a scroll to %s', (_, from, to, name) => {
  expect(regionName(tree, selectionAfterScroll(tree, from, to))).toBe(name)
})
