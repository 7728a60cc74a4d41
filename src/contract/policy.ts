import { get } from './method'

export const policy = {
  /** By `id`, or by `tp`: 1 the user agreement, 2 the privacy policy. `content` is HTML. */
  'policy.detail': get<{ id?: number | string; tp?: number }, { name: string; content: string }>(),
}
