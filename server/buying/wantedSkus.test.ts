import { expect, test } from 'vitest'
import { store } from '../store'
import { findNamedSkus } from './wantedSkus'

const specOf = ({ specs }: { specs: string[] }) => specs.join(' ')

test.each([
  [100301, '颜色不合适，想换成豆青的', '豆青'],
  [100301, '想换蓝色的', '霁蓝'],
  [100301, '想换个蓝的', '霁蓝'],
  [100301, '那就换豆青吧', '豆青'],
  [100303, '颜色太深，想要月白', '月白'],
  [100303, '不想要月白', ''],
  [100303, '不想换月白，其他都行', ''],
  [100201, '颜色偏青色，不喜欢', ''],
  [100303, '月白三才盖碗的颜色不喜欢', ''],
  [100301, '碗口有一处磕碰，还是要月白', ''],
  [100301, '一个换豆青，一个换霁蓝', '霁蓝/豆青'],
  [100101, '想换月白，400 毫升', '月白 400ml 一壶四杯'],
  [120101, '太小了，换50*50厘米', '50×50cm 原木'],
  [120101, '换胡桃，50*50', ''],
  [130101, '封面换松绿', '松绿 空白'],
  [240802, '37码有点挤，想换38码', '38'],
  [240802, '38码', '38'],
  [240803, '鞋子挤脚，我37码', ''],
  [240802, '我平时穿38码，请给换一下', ''],
  [100701, '大小不合适', ''],
  [100701, '大了，放不下', ''],
  [100701, '太小了，想换个大的', '大 高28cm'],
  [100701, '换28cm的', '大 高28cm'],
  [110201, '想换100克的', '100g'],
  [141101, '换39-43', '39–43'],
  [241001, '规格不合适', ''],
  [140302, '太小了，换XL', '靛蓝 XL'],
  [140302, '我1.7 m高，换 l 码', '靛蓝 L'],
  [140302, 'M 太小了，换 L 码，要豆绿色的那件', '豆绿 L'],
  [140302, '我一般穿L，这件太大了，换个小的', ''],
  [140302, '想换大一码，老公穿L', ''],
  [140302, '能不能换L码？', '靛蓝 L'],
  [140302, '不要 L 码', ''],
  [140302, '别换L码', ''],
  [140302, '一件L，一件M，M的小了', ''],
  [140303, '本来想要XL，怕大买了L，还是大了', ''],
  [140302, '有点勒，换豆绿', ''],
  [140302, '绿色的，小一号', ''],
  [140302, '太小了，换豆绿', ''],
  [140302, '尺码不合适，换豆绿', ''],
  [140302, '不合身，想换豆绿', ''],
  [140302, '扣不上，换豆绿', ''],
  [140302, '颜色和尺码都不满意，换豆绿', ''],
  [140302, '颜色不够深，换豆绿，尺码不变', '豆绿 M'],
  [140302, '想换大一码，靛蓝 L', '靛蓝 L'],
  [140302, '换成绿色，大一码', ''],
  [140302, '试了XL太大，M又太小', ''],
  [213506, '老婆不喜欢黄色，想换别的颜色', ''],
  [213506, '除了黄色都行', ''],
  [210502, '想换个花色', ''],
  [211401, '想换别的曲子', ''],
  [240404, '最好是藕粉，没有就换茶褐', '藕粉/茶褐'],
])('a user who has SKU %i and writes “%s” wants “%s”', (skuId, description, wanted) => {
  const current = store.skus.get(skuId)!
  const found = findNamedSkus(store.goods.get(current.goodsId)!, current, description)
  expect(found.map(specOf).join('/')).toBe(wanted)
})

test.each([
  ['by itself, as a refusal suggests it', (_current: string, other: string) => `“${other}”`],
  ['after the current one', (current: string, other: string) => `把${current}换成${other}`],
])('each SKU of the shop is found by its name %s', (_place, describe) => {
  for (const goods of store.goods.values())
    for (const current of goods.skus)
      for (const other of goods.skus.filter((sku) => sku !== current)) {
        const description = describe(specOf(current), specOf(other))
        expect(findNamedSkus(goods, current, description).map(specOf), goods.name).toEqual([specOf(other)])
      }
})
