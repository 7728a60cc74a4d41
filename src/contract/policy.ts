import { get } from './method'

/** Agreement and policy texts. */
export const policy = {
  'policy.detail': get(),
}
