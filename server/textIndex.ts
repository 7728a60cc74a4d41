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
/** 的 only joins words. */
const wordsOf = (text: string) =>
  text
    .slice(0, MAX_SEARCH_LENGTH)
    .split(/[\s的]+/)
    .map(simplify)
    .filter(Boolean)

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

/** The texts in which a row is found. A word in the first ones says more about the row. */
export interface SearchTexts {
  name: string
  /** What it is, such as its categories. */
  kinds?: readonly string[]
  /** What it is like, such as its colour, or whom it suits. */
  traits?: readonly string[]
  /** What belongs to it, such as its shop. */
  details?: readonly string[]
  description?: string
}

/**
 * Points for a word in each of the search texts. `exact`: at the end of the name, which is the thing itself (a 手机壳 is
 * not a 手机), or one of the other texts as a whole.
 */
const POINTS = [
  { exact: 13, inside: 10 },
  { exact: 12, inside: 8 },
  { exact: 9, inside: 5 },
  { exact: 5, inside: 5 },
  { exact: 2, inside: 2 },
]
/** A single character usually belongs to another word, as 面 does in 漆面托盘. */
const SINGLE_POINTS = { exact: 8, inside: 2 }
/** A word with fewer points is only mentioned. */
const KNOWN = 8

/** Share of the best score below which a match is only similar to what was searched for. */
const GOOD_SHARE = 0.85

export interface Match<Row> {
  row: Row
  score: number
  /** The part of the score for words that are more than mentioned. */
  known: number
}

/** The matches that are about as good as the best one, for lists in another order. */
export function goodMatches<Row>(matches: Match<Row>[]) {
  const best = matches.reduce((most, { known }) => Math.max(most, known), 0)
  return matches.filter(({ known }) => known >= best * GOOD_SHARE)
}

export interface TextIndex<Row> {
  /** Rows with any word of the text, the best matches first; all rows if it is empty. */
  match(text: string): Match<Row>[]
  find(text: string): Row[]
  /** Whether each word of the text says what some row is. `find` also finds parts of words, and descriptions. */
  knows(text: string): boolean
  /** The text as the rows spell it; undefined if there is no correction. */
  correct(text: string): string | undefined
  /** The text without what no row has, such as 茶壶 for 茶壶刷; undefined if nothing is left. */
  shorten(text: string): string | undefined
}

export function createTextIndex<Row>(
  rows: Iterable<Row>,
  textsOf: (row: Row) => SearchTexts,
): TextIndex<Row> {
  const all = [...rows]
  const fields = all.map((row) => {
    const { name, kinds = [], traits = [], details = [], description = '' } = textsOf(row)
    return [[name], kinds, traits, details, [description]].map((texts) =>
      texts.map((text) => SEPARATOR + simplify(text) + SEPARATOR).join(''),
    )
  })
  const idsWith = createWordFinder(fields.map((texts) => texts.join('')))
  let soundIndex: { texts: string[]; sounds: string[]; idsWith: typeof idsWith } | undefined

  const isExact = (word: string, id: number, field: number) =>
    fields[id]![field]!.includes((field ? SEPARATOR : '') + word + SEPARATOR)

  const pointsFor = (word: string, id: number) =>
    fields[id]!.reduce((best, text, field) => {
      if (best >= POINTS[field]!.exact || !text.includes(word)) return best
      const isWhole = isExact(word, id, field)
      const points = word.length > 1 || (field && isWhole) ? POINTS[field]! : SINGLE_POINTS
      return Math.max(best, isWhole ? points.exact : points.inside)
    }, 0)

  /** Common words are in thousands of rows, but there are not many of them: they have one or two characters. */
  const highestPoints = new Map<string, number>()

  /** The points of the row that the word describes best. */
  function mostPointsFor(word: string) {
    const known = highestPoints.get(word)
    if (known !== undefined) return known
    const ids = idsWith(word)
    const highest = ids.reduce((most, id) => Math.max(most, pointsFor(word, id)), 0)
    if (ids.length && word.length < 3) highestPoints.set(word, highest)
    return highest
  }

  /** Whether the word is the end of a name, or a whole kind or trait. Other parts of names are no corrections. */
  const isWholeWord = (word: string, id: number) => [0, 1, 2].some((field) => isExact(word, id, field))

  /** The word as names have it, such as 杯 for 杯子. Undefined if it does not say what any row is. */
  const knownForm = (word: string) =>
    [word, word.replace(/(?<=.)子$/, '')].find((form) => mostPointsFor(form) >= KNOWN)

  /**
   * The known words in one that no row has, such as 茶壶 in 复古茶壶. `hasEnd`: whether they include its end, which is the
   * thing itself. They do not for 茶壶刷.
   */
  function splitWord(word: string) {
    const pieces: string[] = []
    for (let end = word.length, start; end; end = start) {
      start = 0
      while (start < end - 1 && !knownForm(word.slice(start, end))) start++
      pieces.unshift(word.slice(start, end))
    }
    // A single character counts only if all the others are known, too: 口红 is not a red thing.
    const isTrait = (piece: string) => mostPointsFor(piece) >= POINTS[2]!.exact
    const isComplete = pieces.every((piece) => piece.length > 1 || isTrait(piece))
    const isWord = (piece: string) => piece.length > 1 || isComplete
    return { words: pieces.filter(isWord).map((piece) => knownForm(piece)!), hasEnd: isWord(pieces.at(-1)!) }
  }

  /** The best match among the known words that sound like this one and share at least a third of its characters. */
  function findSoundAlike(word: string) {
    if (!soundIndex) {
      const texts = fields.map(([name = '', kinds = '', traits = '']) => name + kinds + traits)
      const sounds = texts.map(soundsOf)
      soundIndex = { texts, sounds, idsWith: createWordFinder(sounds) }
    }
    const sounds = soundsOf(word)
    const points = new Map<string, number>()
    for (const id of soundIndex.idsWith(sounds)) {
      const at = soundIndex.sounds[id]!.indexOf(sounds)
      const written = soundIndex.texts[id]!.slice(at, at + word.length)
      if (countSameCharacters(written, word) < word.length / 3 || !isWholeWord(written, id)) continue
      points.set(written, (points.get(written) ?? 0) + pointsFor(written, id))
    }
    // Prefers the match with the fewest wrong characters, since usually only one is wrong.
    return [...points].sort(
      (a, b) => countSameCharacters(b[0], word) - countSameCharacters(a[0], word) || b[1] - a[1],
    )[0]?.[0]
  }

  /** The words to look for: the known ones in a word that no name has. */
  function toKnownWords(word: string) {
    const form = knownForm(word)
    if (form) return [form]
    const { words, hasEnd } = splitWord(word)
    return [...(hasEnd ? words : []), ...(idsWith(word).length ? [word] : [])]
  }

  function correctWord(word: string) {
    if (word.length < 2 || toKnownWords(word).length) return word
    const isWord = (slip: string) => idsWith(slip).some((id) => isWholeWord(slip, id))
    return findSoundAlike(word) ?? [...correctTypos(word)].find(isWord) ?? word
  }

  function match(text: string): Match<Row>[] {
    const typed = wordsOf(text)
    // A search for punctuation alone finds nothing; an empty search finds everything.
    if (!typed.length) return text.trim() ? [] : all.map((row) => ({ row, score: 0, known: 0 }))
    const matches = new Map<number, Match<Row> & { id: number }>()
    for (const word of typed.flatMap(toKnownWords))
      for (const id of idsWith(word)) {
        const points = pointsFor(word, id)
        const { score = 0, known = 0 } = matches.get(id) ?? {}
        matches.set(id, {
          id,
          row: all[id]!,
          score: score + points,
          known: known + (points < KNOWN ? 0 : points),
        })
      }
    return [...matches.values()].sort((a, b) => b.score - a.score || a.id - b.id)
  }

  return {
    match,
    find: (text) => match(text).map(({ row }) => row),
    knows: (text) => wordsOf(text).every(knownForm),
    correct(text) {
      const words = wordsOf(text)
      const corrected = words.map(correctWord)
      return corrected.some((word, n) => word !== words[n]) ? corrected.join(' ') : undefined
    },
    shorten(text) {
      const words = wordsOf(text).flatMap((word) => splitWord(word).words)
      return words.length ? words.join(' ') : undefined
    },
  }
}

/**
 * Returns a function that gives the index of a table of the store. The index of a table is built only once, because the
 * indexed texts never change.
 */
export function indexTable<Row>(
  table: () => Map<number, Row>,
  textsOf: (row: Row) => SearchTexts,
  isFound: (row: Row) => boolean = () => true,
) {
  const indexes = new WeakMap<Map<number, Row>, TextIndex<Row>>()
  return () => {
    const rows = table()
    const index = indexes.get(rows) ?? createTextIndex([...rows.values()].filter(isFound), textsOf)
    indexes.set(rows, index)
    return index
  }
}
