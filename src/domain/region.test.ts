import { expect, test } from 'vitest'
import { findRegion, regionIdByNames, regionName, regionTree } from './region'
import rows from './regions.json'

const tree = regionTree(rows)
const cities = tree.flatMap((province) => province.children)
const districts = cities.flatMap((city) => city.children)

test('the tree is complete, and each id stands for one place', () => {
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
])('%s is %s', (id, name) => {
  expect(regionName(tree, findRegion(tree, id)!)).toBe(name)
})

test.each([
  ['广东省', '深圳市', '南山区', 440305],
  ['北京市', '市辖区', '朝阳区', 110105],
  ['台湾省', '澎湖县', '澎湖县', 920105],
  ['广东省', '深圳市', '东城区', undefined],
])('%s %s %s has the id %s', (province, city, district, id) => {
  expect(regionIdByNames(tree, province, city, district)).toBe(id)
})
