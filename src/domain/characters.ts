/**
 * Lengths in characters as users see them. JavaScript counts UTF-16 code units: a rare 𠮷 has two, a 👨‍👩‍👧 has
 * eight.
 */

export const MAX_NAME_LENGTH = 50

/**
 * `truncate` ends a long text before a character with more code units. More combining marks on a letter would only get
 * around the length limit.
 */
const MAX_CODE_UNITS = 32

const segmenter = new Intl.Segmenter()

export function* charactersOf(text: string) {
  for (const { segment } of segmenter.segment(text)) yield segment
}

export const lengthOf = (text: string) => [...charactersOf(text)].length

/** Keeps at most `max` characters. */
export function truncate(text: string, max: number) {
  if (text.length <= max) return text
  let [cut, room] = ['', max]
  for (const character of charactersOf(text)) {
    if (room-- <= 0 || character.length > MAX_CODE_UNITS) break
    cut += character
  }
  return cut
}

/** Truncates a text and marks that with "...". */
export function abbreviate(text: string, max: number) {
  const cut = truncate(text, max)
  return cut === text ? text : `${cut}...`
}
