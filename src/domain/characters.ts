/**
 * Lengths of what people type. What they take for one character is one, however many codes it is made of: a rare 𠮷 has
 * two, a 👨‍👩‍👧 has eight.
 */

/** For the name of a person, in whatever writing. */
export const LONGEST_NAME = 50

/** More marks than this on one letter are no writing, but a way around the limit. */
const MOST_CODES = 32

const segmenter = 'Segmenter' in Intl ? new Intl.Segmenter() : null

export function* charactersOf(text: string) {
  if (segmenter) for (const { segment } of segmenter.segment(text)) yield segment
  else yield* text
}

export const lengthOf = (text: string) => [...charactersOf(text)].length

/** Its beginning, as far as there is room. No character is cut through. */
export function cutTo(text: string, most: number) {
  if (text.length <= most) return text
  let [cut, room] = ['', most]
  for (const character of charactersOf(text)) {
    if (room-- <= 0 || character.length > MOST_CODES) break
    cut += character
  }
  return cut
}

/** For a sentence that has little room for a name. */
export function shortened(text: string, most: number) {
  const cut = cutTo(text, most)
  return cut === text ? text : `${cut}...`
}
