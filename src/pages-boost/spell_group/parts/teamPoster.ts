import type { TeamDetails } from '@/contract/groupbuy'
import { toCents, toYuan } from '@/domain/money'
import type { Drawing } from '@/kit/drawing'

const LINE_LENGTH = 11

export function teamPoster(
  picture: string,
  link: string,
  { name, group_buy_price, price }: TeamDetails['goods_info'],
  number: number,
): Drawing {
  const characters = [...name]
  const secondLine =
    characters.slice(LINE_LENGTH, 2 * LINE_LENGTH).join('') +
    (characters.length > 2 * LINE_LENGTH ? '...' : '')
  const nameStyle = { kind: 'text', x: 50.7, width: 196, size: 16, colour: '#555' } as const
  const priceStyle = { kind: 'text', x: 303.3, width: 110, centred: true } as const
  return {
    width: 396,
    height: 549.3,
    corner: 10,
    parts: [
      { kind: 'ground', colour: '#fff', x: 0, y: 0, width: 396, height: 549.3 },
      { kind: 'code', text: link, x: 50.7, y: 428, size: 70.7 },
      { kind: 'picture', src: picture, x: 34.7, y: 34.7, width: 326.7, height: 326.7, corner: 10 },
      { ...nameStyle, text: characters.slice(0, LINE_LENGTH).join(''), y: 385.3 },
      { ...nameStyle, text: secondLine, y: 405.3 },
      { kind: 'ground', colour: '#eee', x: 250, y: 376, width: 0.7, height: 30.7 },
      {
        ...priceStyle,
        text: `¥${toYuan(toCents(group_buy_price))}`,
        y: 392,
        size: 24,
        colour: '#e04146',
        bold: true,
      },
      { ...priceStyle, text: `单独购买¥${toYuan(toCents(price))}`, y: 406.7, size: 10.7, colour: '#a5a5a5' },
      {
        kind: 'text',
        text: '一起拼，更划算',
        x: 137,
        y: 457,
        width: 130,
        size: 16,
        colour: '#222',
        bold: true,
      },
      { kind: 'text', text: '长按识别，加入我的团', x: 137, y: 479, width: 130, size: 10.7, colour: '#777' },
      {
        kind: 'ground',
        colour: 'rgb(224 65 70 / 0.2)',
        edge: '#e04146',
        x: 273.3,
        y: 456,
        width: 60,
        height: 16,
        corner: 8,
      },
      {
        kind: 'text',
        text: `${number}人团`,
        x: 303.3,
        y: 467.3,
        width: 60,
        size: 10.7,
        colour: '#e04146',
        centred: true,
      },
      {
        kind: 'text',
        text: '澜禾汇 · 器物与日常',
        x: 198,
        y: 528,
        width: 200,
        size: 10,
        colour: '#aaa',
        centred: true,
      },
    ],
  }
}
