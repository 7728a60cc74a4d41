import { store } from './store'

/**
 * The uploaded picture that an address stands for, as it is kept: without a host. Undefined for every other address:
 * a picture on a foreign host would tell that host who reads it.
 */
export function uploadedPicture(address: unknown): string | undefined {
  const id = /\/uploads\/([\w-]+)$/.exec(String(address))?.[1] ?? ''
  return store.uploads.get(id)?.type.startsWith('image/') ? `/uploads/${id}` : undefined
}
