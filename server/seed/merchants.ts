import { seal, stillLife } from '../pictures/addresses'
import type { Ground } from '../pictures/grounds'
import type { SealForm } from '../pictures/words'
import type { Merchant } from '../records'

type Plan = Pick<Merchant, 'id' | 'name' | 'summary' | 'shipFrom' | 'fans'> & {
  /** The character in the logo, its background, and the shape behind it. */
  seal: [sign: string, ground: Ground, form: SealForm]
  /** Scene of the banner. */
  banner: string
  freight?: number
  freeFrom?: number
}

const plans = {
  tingshan: {
    id: 101,
    name: '听山窑',
    summary: '龙泉山里的小窑口，一年十二窑',
    shipFrom: '浙江省丽水市',
    fans: 12860,
    seal: ['听', 'pine', 'ring'],
    banner: 'moon-jar.celadon.crackled.plum-vase.celadon.mist',
  },
  yijian: {
    id: 102,
    name: '一间茶事',
    summary: '自家茶园，四季各做一款茶',
    shipFrom: '福建省南平市',
    fans: 9420,
    seal: ['茶', 'bark', 'flower'],
    banner: 'glass-pot.tea-tin.jade.linen',
  },
  dukou: {
    id: 103,
    name: '渡口纸坊',
    summary: '捞纸、晒纸、裁纸，三代人的作坊',
    shipFrom: '安徽省宣城市',
    fans: 6318,
    seal: ['纸', 'navy', 'frame'],
    banner: 'brushpot.bamboo.brush-rest.celadon.haze',
  },
  chunshan: {
    id: 104,
    name: '春山版画',
    summary: '年轻版画家的限量作品',
    shipFrom: '四川省成都市',
    fans: 5207,
    seal: ['春', 'wine', 'moon'],
    banner: 'round-painting.easel.crane.sand',
  },
  banmu: {
    id: 105,
    name: '半亩丝',
    summary: '一根丝，从桑叶说起',
    shipFrom: '江苏省苏州市',
    fans: 15330,
    seal: ['丝', 'wine', 'hills'],
    banner: 'folded-clothes.thread.blush.dusk',
  },
  dengxia: {
    id: 106,
    name: '灯下',
    summary: '竹骨纸灯与夜里的小光',
    shipFrom: '四川省自贡市',
    fans: 4871,
    seal: ['灯', 'night', 'ring'],
    banner: 'lantern.night.glow',
  },
  lanyuan: {
    id: 107,
    name: '澜园小铺',
    summary: '澜园文化馆的纪念品商店',
    shipFrom: '上海市徐汇区',
    fans: 23015,
    seal: ['澜', 'navy', 'frame'],
    banner: 'snow-globe.gift-bag.jade.sand',
  },
  xiaoji: {
    id: 108,
    name: '小集食味',
    summary: '应季点心，当天做当天寄',
    shipFrom: '广东省广州市',
    fans: 18742,
    seal: ['集', 'bark', 'flower'],
    banner: 'snack-tray.mung-cakes.sand',
  },
  mushang: {
    id: 109,
    name: '木上',
    summary: '一把刻刀，一块老木头',
    shipFrom: '福建省福州市',
    fans: 3650,
    seal: ['木', 'bark', 'moon'],
    banner: 'music-box.spinning-top.linen',
  },
  shixiang: {
    id: 110,
    name: '拾香',
    summary: '把院子里的花收进瓶子',
    shipFrom: '浙江省杭州市',
    fans: 8096,
    seal: ['香', 'plum', 'hills'],
    banner: 'incense-box.candlejar.blush.plum',
  },
  lanran: {
    id: 111,
    name: '蓝草社',
    summary: '种蓝草，养染缸，染一块布',
    shipFrom: '贵州省黔东南州',
    fans: 4412,
    seal: ['蓝', 'navy', 'frame'],
    banner: 'dye-vat.indigo.plain-runner.waves.haze',
  },
  zhuli: {
    id: 112,
    name: '竹里',
    summary: '青神竹编，轻得像风',
    shipFrom: '四川省眉山市',
    fans: 2986,
    seal: ['竹', 'pine', 'ring'],
    banner: 'basket.tray.bamboo.mist',
  },
  qiwu: {
    id: 113,
    name: '栖物',
    summary: '住得久一点的东西',
    shipFrom: '江西省景德镇市',
    fans: 11204,
    seal: ['栖', 'haze', 'flower'],
    banner: 'stacked-dishes.planter.haze',
  },
  jiaoshi: {
    id: 114,
    name: '澜园手作教室',
    summary: '周末来做一件自己的东西',
    shipFrom: '上海市徐汇区',
    fans: 7733,
    seal: ['手', 'mist', 'moon'],
    banner: 'potters-wheel.clay-figures.linen',
  },
  qiaoshou: {
    id: 11,
    name: '巧夺天工',
    summary: '漆、木、金工，做得慢的那些手艺',
    shipFrom: '福建省福州市',
    fans: 5120,
    seal: ['巧', 'wine', 'frame'],
    banner: 'round-box.lacquer.music-box.sand',
  },
  yishu: {
    id: 12,
    name: '艺术生活',
    summary: '把好看的东西放进每一天',
    shipFrom: '上海市静安区',
    fans: 16208,
    seal: ['艺', 'dusk', 'moon'],
    banner: 'mug.striped.candlejar.mist',
  },
  qianyao: {
    id: 13,
    name: '千窑一宝',
    summary: '一千只里，留下火候最好的一只',
    shipFrom: '江西省景德镇市',
    fans: 8842,
    seal: ['窑', 'bark', 'ring'],
    banner: 'beaker-vase.indigo.rice-bowl.clay.linen',
  },
  chenghuai: {
    id: 16,
    name: '澄怀画廊',
    summary: '四位艺术家，一间安静的屋子',
    shipFrom: '浙江省杭州市',
    fans: 7315,
    seal: ['澄', 'pine', 'plain'],
    banner: 'framed-picture.mountains.plum-vase.celadon.mist',
  },
  songshi: {
    id: 19,
    name: '松石雅集',
    summary: '老物件，每一件只有一件',
    shipFrom: '江苏省苏州市',
    fans: 3094,
    seal: ['松', 'bark', 'hills'],
    banner: 'inkstone.brush-rest.sand',
  },
  pinwei: {
    id: 33,
    name: '品味艺术',
    summary: '看得懂的名画，挂得起的版画',
    shipFrom: '北京市东城区',
    fans: 6670,
    seal: ['品', 'navy', 'ring'],
    banner: 'wave-print.linen',
  },
  suishi: {
    id: 47,
    name: '岁时好物',
    summary: '什么季节，用什么东西',
    shipFrom: '浙江省宁波市',
    fans: 20451,
    seal: ['岁', 'sand', 'flower'],
    banner: 'thermos.sky.blanket.checked.sand',
  },
  shiguang: {
    id: 50,
    name: '拾光电器',
    summary: '好看的电器，安静地工作',
    shipFrom: '广东省深圳市',
    fans: 31760,
    seal: ['光', 'night', 'moon'],
    banner: 'table-lamp.clock.haze',
  },
} satisfies Record<string, Plan>

export type MerchantName = keyof typeof plans
export const merchantIds = Object.fromEntries(
  Object.entries(plans).map(([name, { id }]) => [name, id]),
) as Record<MerchantName, number>

export function seedMerchants(): Merchant[] {
  return Object.values<Plan>(plans).map(({ seal: look, banner, ...plan }) => ({
    freight: 1000,
    freeFrom: 9900,
    ...plan,
    logo: seal(...look),
    banner: stillLife(`${banner}.750x420`),
    mobile: `400-820-${String(plan.id).padStart(3, '0')}0`,
    agentId: 9000 + plan.id,
    categories: [],
  }))
}
