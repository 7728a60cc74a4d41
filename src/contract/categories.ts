import { get } from './method'

export interface CategoryName {
  id: number
  name: string
}

export interface CategoryTree extends CategoryName {
  child: (CategoryName & { image_url: string })[]
}

/** The header of a space or a hot location. */
export interface PlaceInfo {
  name: string
  image: string
  module_name: string
  brief: string
}

export const categories = {
  'categories.getchildcat': get<{ parent_id: number | string; scene?: 'space' }, CategoryName[]>(),
  'categories.getallcat': get<object, CategoryTree[]>(),
  'categories.getinfor': get<{ module_id: number | string; local_id: number | string }, PlaceInfo>(),
}
