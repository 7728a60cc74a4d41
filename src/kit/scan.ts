import { openScreen } from './ui'

export type CodeKind = 'qrCode' | 'barCode'

/** Reads a code with the camera or from a picture. Null when the user left without one. */
export async function scan(kinds: CodeKind[]): Promise<{ result: string } | null> {
  return openScreen(() => import('./ScanScreen.vue'), { kinds })
}
