import { get } from './method'

/** First page for the users of a distribution channel. */
export const channel = {
  'channel.index': get<{ id: number | string }, { jump: string }>({ none: { jump: '' } }),
}
