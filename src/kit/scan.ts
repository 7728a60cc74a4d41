import { openScreen } from './ui'

export type CodeKind = 'qrCode' | 'barCode'

/** Resolves to null if the user left without a code. */
export async function scan(kinds: CodeKind[]): Promise<{ result: string } | null> {
  return openScreen(() => import('./ScanScreen.vue'), { kinds })
}
