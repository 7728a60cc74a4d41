import { statfsSync } from 'node:fs'

export function freeSpace(folder: string) {
  const { bavail, bsize } = statfsSync(folder)
  return bavail * bsize
}

/** Bytes that uploads leave free, so that orders can still be saved. */
const SPARE = 500 * 1024 * 1024

export const fillsDisk = (folder: string, size: number) => freeSpace(folder) - size < SPARE
