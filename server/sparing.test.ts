import { expect, it } from 'vitest'
import { methods, type MethodName } from '../src/contract'
import { isNumberName } from '../src/contract/numbers'
import { answerOf, fieldsOf, isNumber, isText, keyedOf, rowsOf, type Promised } from './contractTypes'

/** Every field of every answer, by where it stands. */
function promisedFields() {
  const seen = new Set<string>()
  const found: { name: string; types: Promised; where: string }[] = []
  const visit = (types: Promised, where: string) => {
    const rows = [...rowsOf(types), ...keyedOf(types)]
    if (rows.length) visit(rows, where)
    for (const [name, field] of fieldsOf(types)) {
      const key = `${name} ${field.types.map((type) => (type as { id?: number }).id)}`
      if (seen.has(key)) continue
      seen.add(key)
      found.push({ name, types: field.types, where: `${where}.${name}` })
      visit(field.types, `${where}.${name}`)
    }
  }
  for (const method of Object.keys(methods) as MethodName[])
    for (const part of answerOf(method)) visit(part, method)
  return found
}

/** Codes that are words. */
const WORDS = ['client_type', 'ad_type', 'chat_type', 'style', 'diy_style', 'refund_way', 'type']

it('numbers are read as such where they come as text, and texts are left as they are', () => {
  const fields = promisedFields()
  const isNumeric = (types: Promised) => types.some(isNumber) && !types.some(isText)
  const texts = new Set(fields.filter(({ types }) => types.some(isText)).map(({ name }) => name))
  const unread = fields.filter(
    ({ name, types }) => isNumeric(types) && !texts.has(name) && !isNumberName(name),
  )
  const misread = fields.filter(
    ({ name, types }) =>
      types.some(isText) && !types.some(isNumber) && isNumberName(name) && !WORDS.includes(name),
  )
  expect(unread.map(({ where }) => where)).toEqual([])
  expect(misread.map(({ where }) => where)).toEqual([])
})
