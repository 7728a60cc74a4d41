/** Splits a suggestion into parts and marks all places of the first typed word that occurs in it. */
export function markTyped(text: string, typed: string): { text: string; isTyped: boolean }[] {
  const lowerText = text.toLowerCase()
  const word = typed
    .toLowerCase()
    .split(/\s+/)
    .find((one) => one && lowerText.includes(one))
  if (!word) return [{ text, isTyped: false }]
  const parts = []
  let from = 0
  for (let at = lowerText.indexOf(word); at >= 0; at = lowerText.indexOf(word, from)) {
    parts.push({ text: text.slice(from, at), isTyped: false })
    from = at + word.length
    parts.push({ text: text.slice(at, from), isTyped: true })
  }
  return [...parts, { text: text.slice(from), isTyped: false }].filter((part) => part.text)
}
