import { statfsSync } from 'node:fs'

/** Bytes that are free where a folder lies. */
export function freeSpace(folder: string) {
  const { bavail, bsize } = statfsSync(folder)
  return bavail * bsize
}

/** Stays free on the disk: what people buy has to be written down. */
const SPARE = 500 * 1024 * 1024

/** Whether so many bytes more would leave too little there. */
export const fillsDisk = (folder: string, size: number) => freeSpace(folder) - size < SPARE
