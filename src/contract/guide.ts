import { get } from './method'

type Id = number | string

export interface InterestTag {
  id: Id
  name: string
}

export interface InterestGroup extends InterestTag {
  second_tags?: InterestTag[]
  /** 1: a single choice among `second_tags`; otherwise any number. */
  second_tags_select_type?: number
}

/** The survey for new users. Without an id or tags there is none. */
export interface Survey {
  id?: Id
  /** What the groups stand for; an age when missing. */
  title?: string
  tags?: InterestGroup[]
}

/** The start-up guide survey. */
export const guide = {
  'guide.index': get<object, Survey | undefined>({ mayBeEmpty: true, refusable: true, silent: 'offline' }),
}
