import type { Handlers } from '../call'
import { core } from './core'

/** Every method the backend answers, one file per group beside this one. */
export const handlers: Handlers = {
  ...core,
}
