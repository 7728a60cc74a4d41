import { expect, test } from 'vitest'
import { cutTo, lengthOf, shortened } from './characters'

const FAMILY = '👨‍👩‍👧'

test.each([
  ['what fits', 'Alexander', 9, 'Alexander'],
  ['what is too long', 'Alexander', 4, 'Alex'],
  ['a rare character at the edge', '小𠮷野家', 2, '小𠮷'],
  ['a family', FAMILY.repeat(3), 2, FAMILY.repeat(2)],
  ['marks without end', `小${'e\u0301'.repeat(2)}e${'\u0301'.repeat(99)}`, 9, `小${'e\u0301'.repeat(2)}`],
])('%s is cut between characters', (_, text, most, cut) => {
  expect(cutTo(text, most)).toBe(cut)
  expect(lengthOf(cut)).toBeLessThanOrEqual(most)
})

test('only what was cut ends in dots', () => {
  expect(['小𠮷野家', FAMILY].map((name) => shortened(name, 2))).toEqual(['小𠮷...', FAMILY])
})
