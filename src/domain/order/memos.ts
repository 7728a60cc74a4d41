const KEPT = 4

/** The newest first, each text once. */
export const rememberMemo = (memos: readonly string[], memo: string) =>
  [memo, ...memos.filter((one) => one !== memo)].slice(0, KEPT)
