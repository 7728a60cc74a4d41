import { post } from './method'

export interface Release {
  /** Version, such as "3.31.6". */
  ser_version: string
  /** Package with the changed files; a relative or an absolute address. */
  url: string
  /** SHA-256 of the package at `url`, as hex digits. */
  sha256?: string
  /** Address of the complete app. */
  package: string
  note: string
}

export const appplus = {
  'appplus.checkversion': post<{ appid: string; version: string; platform: 'IOS' | 'android' }, Release>({
    silent: 'offline',
  }),
}
