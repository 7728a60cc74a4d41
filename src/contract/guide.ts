import { get } from './method'

type Id = number | string

export interface InterestTag {
  id: Id
  name: string
}

export interface InterestGroup extends InterestTag {
  second_tags?: InterestTag[]
  /** 1: only one of `second_tags` can be chosen; otherwise several. */
  second_tags_select_type?: number
}

/** There is no survey if the id is 0 or missing, or if there are no tags. */
export interface Survey {
  id?: Id
  /** Title of the groups. If it is missing, they are ages. */
  title?: string
  tags?: InterestGroup[]
}

export const guide = {
  'guide.index': get<object, Survey | undefined>({ mayBeEmpty: true, refusable: true, silent: 'offline' }),
}
