import { get } from './method'

/** Page that a distribution channel shows after a login. */
export const channel = {
  'channel.index': get<{ id: number | string }, { jump: string }>({ none: { jump: '' } }),
}
