import { get } from './method'

/** Agreement and policy texts. */
export const policy = {
  /** By its id, or by `tp`: 1 the user agreement, 2 the privacy policy. `content` is HTML. */
  'policy.detail': get<{ id?: number | string; tp?: number }, { name: string; content: string }>(),
}
