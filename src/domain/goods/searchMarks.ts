/** Splits a suggestion into parts and marks all places of the first typed word that occurs in it. */
export function markTyped(text: string, typed: string): { text: string; isTyped: boolean }[] {
  const inside = text.toLowerCase()
  const word = typed
    .toLowerCase()
    .split(/\s+/)
    .find((one) => one && inside.includes(one))
  if (!word) return [{ text, isTyped: false }]
  const parts = []
  let from = 0
  for (let at = inside.indexOf(word); at >= 0; at = inside.indexOf(word, from)) {
    parts.push({ text: text.slice(from, at), isTyped: false })
    from = at + word.length
    parts.push({ text: text.slice(at, from), isTyped: true })
  }
  return [...parts, { text: text.slice(from), isTyped: false }].filter((part) => part.text)
}
