import { expect, test } from 'vitest'
import { rewrite } from './typing'

const withoutTags = (text: string) => text.replace(/<\w+>|\s/g, '')

/** The caret is written as `|`. */
test.each([
  ['one character too many', '12x|34', 4, '12|34'],
  ['a character that fits', '1x|34', 4, '1x|34'],
  ['a space between groups', '12 34|', 4, '1234|'],
  ['a pasted text', '1abcdef|2', 4, '1ab|2'],
  ['a tag that ends after the caret', '12<i|>34', 9, '12|34'],
])('keeps the text after the caret: %s', (_, typed, most, left) => {
  const place = typed.indexOf('|')
  const field = {
    value: typed.replace('|', ''),
    selectionEnd: place,
    setSelectionRange: (_start: number, end: number) => (field.selectionEnd = end),
  }
  rewrite({ target: field } as unknown as Event, withoutTags, most)
  expect(`${field.value.slice(0, field.selectionEnd)}|${field.value.slice(field.selectionEnd)}`).toBe(left)
})
