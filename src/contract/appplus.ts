import { post } from './method'

/** The app version check. */
export const appplus = {
  'appplus.checkversion': post(),
}
