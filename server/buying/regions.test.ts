import { expect, test } from 'vitest'
import { isRemote } from './regions'

// The id of a district does not always begin like that of its province.
test.each([
  ['浙江省-杭州市-上城区', 330102, false],
  ['浙江省-杭州市-富阳市', 920001, false],
  ['西藏自治区-拉萨市-城关区', 540102, true],
  ['香港特别行政区-香港特别行政区-东区', 920044, true],
  ['no district', 0, false],
])('%s (%i) is remote: %s', (_name, areaId, expected) => {
  expect(isRemote(areaId)).toBe(expected)
})
