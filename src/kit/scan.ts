import { openScreen } from './ui'

export type CodeKind = 'qrCode' | 'barCode'

/** Scans a code with the camera or from a picture. Resolves to null if the user left without one. */
export async function scan(kinds: CodeKind[]): Promise<{ result: string } | null> {
  return openScreen(() => import('./ScanScreen.vue'), { kinds })
}
