import type { Survey } from '../../src/contract/guide'

const tags = (first: number, names: string[]) => names.map((name, n) => ({ id: first + n, name }))

/** Questions at the start of the app, until the user has answered them, if `store.settings.survey` is on. */
export const survey: Survey = {
  id: 1,
  title: '年龄',
  tags: [
    { id: 10, name: '18岁以下', second_tags: tags(11, ['手帐', '徽章', '玩偶', '拼图', '画画']) },
    { id: 20, name: '18–25岁', second_tags: tags(21, ['手帐', '香氛', '版画', '首饰', '小灯', '点心']) },
    { id: 30, name: '26–35岁', second_tags: tags(31, ['茶器', '花器', '丝巾', '香氛', '礼盒', '手作课']) },
    { id: 40, name: '36–50岁', second_tags: tags(41, ['茶叶', '茶器', '书画', '家居', '食礼', '亲子课']) },
    { id: 50, name: '50岁以上', second_tags: tags(51, ['茶叶', '笔墨', '书画', '花草', '食礼']) },
  ],
}
