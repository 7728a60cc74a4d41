import { get } from './method'

/** First page for new users from a distribution channel. */
export const channel = {
  'channel.index': get<{ id: number | string }, { jump: string }>({ none: { jump: '' } }),
}
