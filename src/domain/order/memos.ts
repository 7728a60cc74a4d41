const MAX_MEMOS = 4

/** The newest message comes first, and each text occurs only once. */
export const rememberMemo = (memos: readonly string[], memo: string) =>
  [memo, ...memos.filter((one) => one !== memo)].slice(0, MAX_MEMOS)
