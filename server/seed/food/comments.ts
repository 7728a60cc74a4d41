/*
 * Turns a few rows into comments on dishes, with ids, dates and pictures filled in. The dish ids
 * are written out and have to match those that the menu of the kitchen produces.
 */
import { seal, stillLife } from '../../pictures/addresses'
import type { Comment } from '../../records'
import { daysAgo } from '../../time'

/**
 * The fields go by position, so a row with an answer but no picture needs `undefined` between
 * them.
 */
type Row = [dish: number, who: string, score: number, content: string, picture?: string, answer?: string]

/**
 * 2010022 is the 22nd dish of restaurant 201, 桂花糯米糖藕. Moving dishes in that menu attaches these
 * texts to others.
 */
const rows: Row[] = [
  [2010001, '苏小满', 5, '筷子一碰就散，肥的那层不腻。荷叶的香气进到肉里了。', 'dongpo-pork.kitchen'],
  [2010001, '老顾', 5, '一块配一碗饭，刚刚好。', undefined, '下次试试多加一勺汤汁拌饭。'],
  [2010002, '七月半糖', 4, '虾很新鲜，茶香淡淡的，凉了也好吃。'],
  [2010003, '南风', 5, '送到还是烫的，汤一点没洒。豆腐很入味。', 'tofu-pot.kitchen'],
  [2010006, '周末不加班', 5, '面有嚼劲，倒笃菜够多，加了溏心蛋和笋片。', 'noodles.kitchen'],
  [2010011, '程程妈', 5, '孩子一个人吃了一笼。', 'soup-buns.kitchen'],
  [2010022, '阿杏', 5, '糯米塞得满满的，桂花不抢味。'],
]

/**
 * The rows run from newest to oldest: the first is 2 days old, and each next one 3 days older, up
 * to 20 days for the seventh.
 */
export const seedDishComments = (now: number): Comment[] =>
  rows.map(([goodsId, nickname, score, content, picture, answer = ''], index) => ({
    id: 800001 + index,
    goodsId,
    userId: 0,
    author: { nickname, avatar: seal(nickname[0]!, 'sand'), mobile: '' },
    at: daysAgo(now, 2 + index * 3),
    score,
    addon: '',
    content,
    images: picture ? [stillLife(`${picture}.600x600`)] : [],
    answer,
  }))
