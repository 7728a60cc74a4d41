import { post } from './method'

export interface Release {
  /** Dotted text. */
  ser_version: string
  /** The package of changed resources; relative to the server, or absolute. */
  url: string
  /** SHA-256 of that package, in hex. */
  sha256?: string
  /** The whole app. */
  package: string
  note: string
}

/** The app version check. */
export const appplus = {
  'appplus.checkversion': post<{ appid: string; version: string; platform: 'IOS' | 'android' }, Release>({
    silent: 'offline',
  }),
}
