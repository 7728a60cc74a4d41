import { pinyin } from 'pinyin-pro'

/** Separates the fields, so that no match reaches from one into the next. */
const SEPARATOR = '\n'

/** Longer than any name. The cost of a search grows with the square of its length. */
const MAX_SEARCH_LENGTH = 100

/** Treats full-width letters like ordinary ones, and ignores spaces and punctuation. */
const simplify = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[\s\p{P}]+/gu, '')
const wordsOf = (text: string) => text.slice(0, MAX_SEARCH_LENGTH).split(/\s+/).map(simplify).filter(Boolean)

/**
 * Returns a function that finds the texts with a word. It reads only those that contain the rarest pair of characters
 * of the word, or its only character.
 */
function createWordFinder(texts: readonly string[]) {
  const idsByPart = new Map<string, number[]>()
  const addId = (piece: string, id: number) => {
    const ids = idsByPart.get(piece)
    if (!ids) idsByPart.set(piece, [id])
    else if (ids.at(-1) !== id) ids.push(id)
  }
  texts.forEach((text, id) => {
    for (let at = 0; at < text.length; at++) {
      addId(text[at]!, id)
      addId(text.slice(at, at + 2), id)
    }
  })
  return (word: string): number[] => {
    let fewest = idsByPart.get(word.slice(0, 2)) ?? []
    for (let at = 1; at < word.length - 1; at++) {
      const ids = idsByPart.get(word.slice(at, at + 2)) ?? []
      if (ids.length < fewest.length) fewest = ids
    }
    return fewest.filter((id) => texts[id]!.includes(word))
  }
}

/** One character for all that sound the same or nearly the same, such as 磁 and 瓷, 森 and 生. */
const soundCache = new Map<string, string>()
const characterBySyllable = new Map<string, string>()

function soundOf(character: string) {
  let sound = soundCache.get(character)
  if (!sound) {
    const syllable = pinyin(character, { toneType: 'none' })
      .replace(/^([zcs])h/, '$1')
      .replace(/ng$/, 'n')
    if (!characterBySyllable.has(syllable)) characterBySyllable.set(syllable, character)
    soundCache.set(character, (sound = characterBySyllable.get(syllable)!))
  }
  return sound
}

/** Has the same length as the text, so that positions are the same in both. */
const soundsOf = (text: string) => text.replace(/[\u4e00-\u9fff]/g, soundOf)

/** Corrections of common typing errors: two characters swapped, or one too many. */
function* correctTypos(word: string) {
  for (let at = 1; at < word.length; at++)
    yield word.slice(0, at - 1) + word[at]! + word[at - 1]! + word.slice(at + 1)
  if (word.length > 2) for (let at = 0; at < word.length; at++) yield word.slice(0, at) + word.slice(at + 1)
}

const countSameCharacters = (written: string, guess: string) =>
  guess.split('').filter((character, index) => character === written[index]).length

export interface TextIndex<Row> {
  /**
   * Rows that match the text; all rows if it is empty. Those that match more of its words or parts come first, then
   * those that match them in their name.
   */
  find(text: string): Row[]
  /** Whether each word of the text is in a row as it was typed. `find` also finds parts of words. */
  has(text: string): boolean
  /** The text as the rows spell it; undefined if there is no correction. */
  correct(text: string): string | undefined
}

/** Creates a search index. The first field of a row is its name, where matches count more. */
export function createTextIndex<Row>(
  rows: Iterable<Row>,
  fieldsOf: (row: Row) => readonly string[],
): TextIndex<Row> {
  const all = [...rows]
  const texts = all.map((row) =>
    fieldsOf(row)
      .map((field) => simplify(field) + SEPARATOR)
      .join(''),
  )
  const idsWith = createWordFinder(texts)
  const isInName = (id: number, at: number) => at < texts[id]!.indexOf(SEPARATOR)
  const isNamed = (word: string) => idsWith(word).some((id) => isInName(id, texts[id]!.indexOf(word)))
  let soundIndex: { sounds: string[]; idsWith: typeof idsWith } | undefined

  /** The word as the rows have it: for 杯子 that is 杯 if names contain only that. Empty if no row has it. */
  function matchingWord(word: string) {
    const stem = word.replace(/子$/, '')
    if (stem && stem !== word && !isNamed(word) && isNamed(stem)) return stem
    return idsWith(word).length ? word : ''
  }

  /** Parts that the rows have of a word that is in none of them, such as 茶壶 of 蓝色茶壶. */
  function partsOf(word: string) {
    const parts: string[] = []
    for (let at = 0, end; at < word.length; at = end) {
      let part = ''
      for (end = at + 1; end < word.length; end++) {
        const longer = matchingWord(word.slice(at, end + 1))
        if (!longer) break
        part = longer
      }
      if (part) parts.push(part)
    }
    return parts
  }

  /** Whether a part of a field begins or ends with the text. If not, it is rarely a word: 九点 in 十九点入园. */
  const isAtEdge = (id: number, text: string) =>
    fieldsOf(all[id]!)
      .flatMap((field) => field.split(/\s+/).map(simplify))
      .some((part) => part.startsWith(text) || part.endsWith(text))

  /** The best match among words of the rows that sound like this one and share at least a third of its characters. */
  function findSoundAlike(word: string) {
    if (!soundIndex) {
      const sounds = texts.map(soundsOf)
      soundIndex = { sounds, idsWith: createWordFinder(sounds) }
    }
    const sounds = soundsOf(word)
    const votes = new Map<string, number>()
    for (const id of soundIndex.idsWith(sounds)) {
      const at = soundIndex.sounds[id]!.indexOf(sounds)
      const written = texts[id]!.slice(at, at + word.length)
      if (countSameCharacters(written, word) < word.length / 3) continue
      if (!votes.has(written) && !isAtEdge(id, written)) continue
      // One name counts more than all descriptions.
      votes.set(written, (votes.get(written) ?? 0) + (isInName(id, at) ? all.length : 1))
    }
    // Prefers the match with the fewest wrong characters, since usually only one is wrong.
    return [...votes].sort(
      (a, b) => countSameCharacters(b[0], word) - countSameCharacters(a[0], word) || b[1] - a[1],
    )[0]?.[0]
  }

  function correctWord(word: string) {
    if (matchingWord(word) || word.length < 2) return word
    return (
      findSoundAlike(word) ||
      // Parts that are right are a better correction than a guess.
      partsOf(word).join(' ') ||
      [...correctTypos(word)].find((slip) => idsWith(slip).length) ||
      word
    )
  }

  return {
    find(text) {
      const typed = wordsOf(text)
      // A search for punctuation alone finds nothing; an empty search finds everything.
      if (!typed.length) return text.trim() ? [] : all
      const words = typed.flatMap((word) => matchingWord(word) || partsOf(word))
      const scores = new Uint16Array(all.length)
      const ids: number[] = []
      for (const word of words)
        for (const id of idsWith(word)) {
          if (!scores[id]) ids.push(id)
          scores[id]! += words.length + 1 + Number(isInName(id, texts[id]!.indexOf(word)))
        }
      return ids.sort((a, b) => scores[b]! - scores[a]! || a - b).map((id) => all[id]!)
    },
    has: (text) => wordsOf(text).every((word) => idsWith(word).length > 0),
    correct(text) {
      const words = wordsOf(text)
      const corrected = words.map(correctWord)
      return corrected.some((word, n) => word !== words[n]) ? corrected.join(' ') : undefined
    },
  }
}

/**
 * Returns a function that gives the index of a table of the store. The index of a table is built only once, because the
 * indexed texts never change.
 */
export function indexTable<Row>(
  table: () => Map<number, Row>,
  fieldsOf: (row: Row) => readonly string[],
  isFound: (row: Row) => boolean = () => true,
) {
  const indexes = new WeakMap<Map<number, Row>, TextIndex<Row>>()
  return () => {
    const rows = table()
    const index = indexes.get(rows) ?? createTextIndex([...rows.values()].filter(isFound), fieldsOf)
    indexes.set(rows, index)
    return index
  }
}
