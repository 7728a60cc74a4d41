import { regionName, findRegion, regionTree } from '../../src/domain/region'
import rows from '../../src/domain/regions.json' with { type: 'json' }

const tree = regionTree(rows)

/** "北京市-北京市-东城区"; empty if no district has this id. */
export function areaName(id: number): string {
  const path = findRegion(tree, id)
  return path ? regionName(tree, path) : ''
}

const remoteProvinces = { 西藏: 540000, 新疆: 650000, 台湾: 710000, 香港: 810000, 澳门: 820000 }

export const REMOTE_NAMES = Object.keys(remoteProvinces).join('、')

export function isRemote(areaId: number) {
  const [province] = findRegion(tree, areaId) ?? []
  return province !== undefined && Object.values(remoteProvinces).includes(tree[province]!.value)
}
