import { statfsSync } from 'node:fs'

/** Bytes that are free where a folder lies. */
export function freeSpace(folder: string) {
  const { bavail, bsize } = statfsSync(folder)
  return bavail * bsize
}
