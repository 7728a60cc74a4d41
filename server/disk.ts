import { statfsSync } from 'node:fs'

export function freeBytes(folder: string) {
  const { bavail, bsize } = statfsSync(folder)
  return bavail * bsize
}

/** Bytes that uploads and recordings leave free, so that orders can still be saved. */
const MIN_FREE_BYTES = 500 * 1024 * 1024

export const wouldFillDisk = (folder: string, size: number) => freeBytes(folder) - size < MIN_FREE_BYTES
