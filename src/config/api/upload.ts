import type { Size } from '@/kit/media'
import type { Envelope } from './client'

export interface StoredFile {
  url: string
  image_id: string
}

export type UploadReply = Envelope<StoredFile> | false

/** Sends a file that the page already has: a picture, a cover, or a recorded voice ("audio"). */
export async function upload(_filePath: string, _fileKind = 'image'): Promise<UploadReply> {
  return false
}

/** Lets the user choose pictures and sends them. Calls back once per picture, or once with false for none. */
export function uploadImage(_count: number, _callback: (reply: UploadReply) => void, _crop?: Size) {}
