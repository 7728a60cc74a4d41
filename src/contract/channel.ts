import { get } from './method'

/** The landing target of a distribution channel. */
export const channel = {
  'channel.index': get<{ id: number | string }, { jump: string }>({ none: { jump: '' } }),
}
