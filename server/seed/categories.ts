import type { Category } from '../records'

/** First-level categories, each with its second level and the object that stands for it. */
const tree = {
  陶瓷茶器: { 茶壶: 'teapot.celadon.mist', 茶杯: 'teacup-without-handle.celadon.mist' },
  书画版画: { 版画: 'framed-picture.sand' },
} as const

type Tree = typeof tree
export type CategoryName = { [Top in keyof Tree]: keyof Tree[Top] }[keyof Tree]

export function seedCategories(): Category[] {
  return Object.entries(tree).flatMap(([name, children], top) => {
    const id = top + 1
    const second = Object.entries<string>(children)
    const image = (object: string) => `/img/goods/${object}.200x200.svg`
    return [
      { id, parentId: 0, name, image: image(second[0]![1]) },
      ...second.map(([child, object], n) => ({
        id: id * 100 + n + 1,
        parentId: id,
        name: child,
        image: image(object),
      })),
    ]
  })
}
