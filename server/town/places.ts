import { locationOf, type Spot } from './coordinates'

export interface Place {
  id: number
  name: string
  address: string
  spot: Spot
  /** "latitude,longitude" */
  location: string
}

type Plan = [name: string, address: string, spot: Spot]

const plans: Plan[] = [
  ['澜园 东门', '澜园路 18 号', [0, 20]],
  ['澜园文化馆', '澜园路 18 号', [-120, 80]],
  ['澜园手作教室', '澜园路 22 号', [60, -80]],
  ['听雨里', '桂花路 18 号', [-700, 240]],
  ['桂花苑', '桂花路 66 号', [-800, -120]],
  ['北塘新村', '北塘路 120 号', [-360, 1040]],
  ['北塘小学', '北塘路 208 号', [300, 920]],
  ['临溪茶馆', '临溪路 31 号', [-420, 420]],
  ['溪畔公寓', '临溪路 96 号', [260, 350]],
  ['云栖写字楼', '听雨巷 9 号', [560, -40]],
  ['南市菜场', '南市街 54 号', [240, -370]],
  ['南市地铁站 2 号口', '南市街 88 号', [780, -250]],
  ['石桥邮局', '石桥路 17 号', [-300, -800]],
  ['石桥医院', '石桥路 140 号', [1240, -960]],
  ['晓风书院', '临溪路 260 号', [1880, 510]],
  ['书院里小区', '书院路 75 号', [1130, 120]],
  ['柳荫公园', '柳荫路 12 号', [1630, 760]],
  ['柳荫图书馆', '柳荫路 101 号', [1750, -480]],
  ['河边工坊', '望河街 7 号', [2219, -824]],
  ['老码头', '码头路 1 号', [2020, -1520]],
]

export const places: Place[] = plans.map(([name, address, spot], index) => ({
  id: index + 1,
  name,
  address,
  spot,
  location: locationOf(spot),
}))

export const findPlace = (name: string) => places.find((place) => place.name === name)!
