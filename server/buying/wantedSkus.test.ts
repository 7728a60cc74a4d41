import { expect, test } from 'vitest'
import { store } from '../store'
import { findNamedSkus } from './wantedSkus'

const specOf = ({ specs }: { specs: string[] }) => specs.join(' ')

test.each([
  [100301, '颜色不合适，想换成豆青的', '豆青'],
  [100301, '想换蓝色的', '霁蓝'],
  [100301, '想换个蓝的', '霁蓝'],
  [100301, '要不换豆青吧', '豆青'],
  [100303, '不要霁蓝，想要月白', '月白'],
  [100201, '颜色偏青色，不喜欢', ''],
  [100303, '月白三才盖碗的颜色不喜欢', ''],
  [100301, '碗口有一处磕碰，还是要月白', ''],
  [100301, '一个换豆青，一个换霁蓝', '霁蓝/豆青'],
  [100101, '想换月白，400 毫升', '月白 400ml 一壶四杯'],
  [120101, '太小了，换50*50厘米', '50×50cm 原木'],
  [140302, '太小了，换XL', '靛蓝 XL'],
  [140302, '我1.7 m高，换 l 码', '靛蓝 L'],
  [240802, '37码有点挤，想换38码', '38'],
  [100701, '大小不合适', ''],
  [100701, '太小了，想换个大的', '大 高28cm'],
  [100701, '换28cm的', '大 高28cm'],
  [110201, '想换100克的', '100g'],
  [141101, '换39-43', '39–43'],
  [241001, '规格不合适', ''],
  [140303, '我老公穿M，这件L偏小，想换大一码', ''],
  [140303, '想换大一码，我平时穿M', ''],
  [213506, '老婆不喜欢黄色，想换别的颜色', ''],
  [210502, '想换个花色', ''],
  [211401, '想换别的曲子', ''],
  [240802, '买小了，穿38码，麻烦给换一下', '38'],
  [240802, '38码合适，需要换货', '38'],
  [240802, '应该买38码，想换一双，谢谢', '38'],
  [240802, '不是37是38码', '38'],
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
