import { get } from './method'

/** Goods categories: child categories, the whole category tree, the header of a space or module. */
export const categories = {
  'categories.getchildcat': get(),
  'categories.getallcat': get(),
  'categories.getinfor': get(),
}
