import { expect, test } from 'vitest'
import { truncate, lengthOf, abbreviate } from './characters'

const FAMILY = '👨‍👩‍👧'

test.each([
  ['a short text', 'Alexander', 9, 'Alexander'],
  ['a long text', 'Alexander', 4, 'Alex'],
  ['a text with a rare character at the limit', '小𠮷野家', 2, '小𠮷'],
  ['a text of joined emojis', FAMILY.repeat(3), 2, FAMILY.repeat(2)],
  [
    'a letter with too many combining marks',
    `小${'e\u0301'.repeat(2)}e${'\u0301'.repeat(99)}`,
    9,
    `小${'e\u0301'.repeat(2)}`,
  ],
])('truncates %s between characters', (_, text, most, cut) => {
  expect(truncate(text, most)).toBe(cut)
  expect(lengthOf(cut)).toBeLessThanOrEqual(most)
})

test('adds dots only to a truncated text', () => {
  expect(['小𠮷野家', FAMILY].map((name) => abbreviate(name, 2))).toEqual(['小𠮷...', FAMILY])
})
