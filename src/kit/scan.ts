import { openScreen } from './ui'

export type CodeKind = 'qrCode' | 'barCode'

/** Resolves to null if no code was read. */
export async function scan(kinds: CodeKind[]): Promise<{ result: string } | null> {
  return openScreen(() => import('./ScanScreen.vue'), { kinds })
}
