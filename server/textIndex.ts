import { pinyin } from 'pinyin-pro'

/** Separates the fields, so that no match reaches from one into the next. */
const SEPARATOR = '\n'

/** Longer than any name. The cost of a search grows with the cube of its length. */
const MAX_SEARCH_LENGTH = 50

/** Treats full-width letters like ordinary ones, and ignores spaces and punctuation. */
const simplify = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[\s\p{P}]+/gu, '')

/** 的 only joins words, and 送什么好 only asks. */
const wordsOf = (text: string) =>
  text
    .slice(0, MAX_SEARCH_LENGTH)
    .split(/[\s的]+|[送买]什么好?/)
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

/** Many speakers do not distinguish -n and -ng. */
const soundOf = (text: string) => pinyin(text, { toneType: 'none' }).replace(/ng\b/g, 'n')

/** Corrections of common typing errors: two characters swapped, or one too many. */
function* correctTypos(word: string) {
  for (let at = 1; at < word.length; at++)
    yield word.slice(0, at - 1) + word[at]! + word[at - 1]! + word.slice(at + 1)
  if (word.length > 2) for (let at = 0; at < word.length; at++) yield word.slice(0, at) + word.slice(at + 1)
}

/** The texts in which a row is found. A word in the first ones says more about the row. */
export interface SearchTexts {
  name: string
  /** Its categories, and other words for the thing itself. */
  kinds?: readonly string[]
  /** Properties such as its colour, and occasions or people that it suits. */
  traits?: readonly string[]
  /** Names of what belongs to it, such as its shop. */
  details?: readonly string[]
  description?: string
}

/**
 * Points for a word in each of the search texts, from `name` to `description`. `exact`: at the end of the name, which is
 * the thing itself (a 手机壳 is not a 手机), or one of the other texts as a whole. `single`: a single character usually
 * belongs to another word, as 面 does in 漆面托盘.
 */
const POINTS = [
  { exact: 13, inside: 10, single: 6 },
  { exact: 12, inside: 8, single: 6 },
  { exact: 9, inside: 5, single: 1 },
  { exact: 5, inside: 4, single: 1 },
  { exact: 2, inside: 2, single: 1 },
]
/** A word with fewer points is only mentioned, or a part of another word. */
const KNOWN = 8

export interface Match<Row> {
  row: Row
  score: number
}

/** The matches with at least this share of the best score. With half of it, what is only mentioned is left out. */
export function bestMatches<Row>(matches: Match<Row>[], share = 0.5) {
  const best = matches.reduce((most, { score }) => Math.max(most, score), 0)
  return matches.filter(({ score }) => score >= best * share)
}

export interface TextIndex<Row> {
  /**
   * Rows with a thing that the text names, otherwise with any of its words. The best matches come first. An empty text
   * matches all rows.
   */
  match(text: string): Match<Row>[]
  find(text: string): Row[]
  /** Whether each word of the text says what some row is. `find` also finds parts of words, and descriptions. */
  knows(text: string): boolean
  /** The text as the rows spell it; undefined if there is no correction. */
  correct(text: string): string | undefined
}

export function createTextIndex<Row>(
  rows: Iterable<Row>,
  textsOf: (row: Row) => SearchTexts,
): TextIndex<Row> {
  const all = [...rows]
  /** All names, kinds and traits. */
  const vocabulary = new Set<string>()
  const fields = all.map((row) => {
    const { name, kinds = [], traits = [], details = [], description = '' } = textsOf(row)
    for (const word of [name, ...kinds, ...traits]) vocabulary.add(simplify(word))
    return [[name], kinds, traits, details, [description]].map((texts) =>
      texts.map((text) => SEPARATOR + simplify(text) + SEPARATOR).join(''),
    )
  })
  const idsWith = createWordFinder(fields.map((texts) => texts.join('')))

  const isExact = (word: string, id: number, field: number) =>
    fields[id]![field]!.includes((field ? SEPARATOR : '') + word + SEPARATOR)

  const pointsFor = (word: string, id: number) =>
    fields[id]!.reduce((best, text, field) => {
      const { exact, inside, single } = POINTS[field]!
      if (best >= exact || !text.includes(word)) return best
      const part = word.length > 1 ? inside : single
      return Math.max(best, (field || word.length > 1) && isExact(word, id, field) ? exact : part)
    }, 0)

  /** Whether the name ends with the word, or the word is another one for the thing itself. */
  const isThing = (word: string, id: number) => isExact(word, id, 0) || isExact(word, id, 1)

  /** Whether the word says what some row is. */
  const isKnown = (word: string) => idsWith(word).some((id) => pointsFor(word, id) >= KNOWN)

  /**
   * The known words in one that no row has, such as 茶壶 in 复古茶壶. None if its end is not in the vocabulary, because
   * that is the thing itself: a 茶壶刷 is not a 茶壶.
   */
  function splitWord(word: string) {
    const pieces: string[] = []
    for (let end = word.length, start; end; end = start) {
      const isPiece = pieces.length ? isKnown : (piece: string) => vocabulary.has(piece)
      start = 0
      while (start < end - 1 && !isPiece(word.slice(start, end))) start++
      pieces.unshift(word.slice(start, end))
    }
    // A single character counts only if all the others are known, too: 口红 is not a red thing.
    const isComplete = pieces.every((piece) => piece.length > 1 || vocabulary.has(piece))
    const words = pieces.filter((piece) => piece.length > 1 || isComplete)
    return words.at(-1) === pieces.at(-1) ? words : []
  }

  /**
   * The known word that sounds like this one and has the most characters in common with it, at least a third. 子 does not
   * count, because it ends the names of many things: a 被子 is not a 杯子.
   */
  function findSoundAlike(word: string) {
    const sound = soundOf(word)
    const countCommon = (known: string) =>
      word.split('').filter((character, at) => character === known[at] && character !== '子').length
    return [...vocabulary]
      .filter(
        (known) =>
          known.length === word.length && countCommon(known) >= word.length / 3 && soundOf(known) === sound,
      )
      .sort((a, b) => countCommon(b) - countCommon(a))[0]
  }

  /** The known words in the beginning of a word, if they name a thing. */
  function findThingIn(beginning: string) {
    const words = isKnown(beginning) ? [beginning] : splitWord(beginning)
    const isNamed = words.some((one) => one.length > 1 && idsWith(one).some((id) => isThing(one, id)))
    return isNamed && words.at(-1)!.length > 1 ? words : []
  }

  /** The known words in one that is spelled correctly. */
  const findKnownWords = (word: string) =>
    isKnown(word) ? [word] : [...splitWord(word), ...(idsWith(word).length ? [word] : [])]

  /** The words to look for. */
  function toKnownWords(word: string) {
    let words = findKnownWords(word)
    // Several characters after a thing usually describe it (镜子壁挂). A single one makes it another thing (茶壶刷).
    for (let end = word.length - 2; !words.length && end > 1; end--) words = findThingIn(word.slice(0, end))
    return words
  }

  function correctWord(word: string) {
    if (word.length < 2 || findKnownWords(word).length) return word
    const spelled = findSoundAlike(word) ?? [...correctTypos(word)].find((slip) => vocabulary.has(slip))
    if (spelled) return spelled
    // A search that finds nothing, such as 茶壶刷, offers the thing in it.
    return toKnownWords(word).length ? word : findThingIn(word.slice(0, -1)).join('') || word
  }

  function match(text: string): Match<Row>[] {
    const typed = wordsOf(text)
    // A search for punctuation alone finds nothing; an empty search finds everything.
    if (!typed.length) return text.trim() ? [] : all.map((row) => ({ row, score: 0 }))
    const words = new Set(typed.flatMap(toKnownWords))
    const scores = new Map<number, number>()
    const idsOfThings = new Set<number>()
    for (const word of words) {
      const ids = idsWith(word)
      for (const id of ids) scores.set(id, (scores.get(id) ?? 0) + pointsFor(word, id))
      if (ids.some((id) => isThing(word, id))) for (const id of ids) idsOfThings.add(id)
    }
    // If a thing is named, other words only order what is found: 红色围巾 finds no red cups.
    return [...scores]
      .filter(([id]) => !idsOfThings.size || idsOfThings.has(id))
      .sort(([idA, a], [idB, b]) => b - a || idA - idB)
      .map(([id, score]) => ({ row: all[id]!, score }))
  }

  return {
    match,
    find: (text) => match(text).map(({ row }) => row),
    knows: (text) => wordsOf(text).every(isKnown),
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
