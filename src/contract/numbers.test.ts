import { expect, it } from 'vitest'
import { answerOf, fieldsOf, isNumeric, keyedOf, rowsOf, type Promised } from '../../server/contractTypes'
import { methods, type MethodName } from '.'

/** Names of the fields that are numbers, and nothing else, in some reply. */
function numberNames() {
  const names = new Set<string>()
  const seen = new Set<Promised[number]>()
  const visit = (promised: Promised) => {
    for (const type of promised) {
      if (seen.has(type)) continue
      seen.add(type)
      visit([...rowsOf([type]), ...keyedOf([type])])
      for (const [name, { types }] of fieldsOf([type])) {
        if (isNumeric(types)) names.add(name)
        visit(types)
      }
    }
  }
  for (const method of Object.keys(methods) as MethodName[]) answerOf(method).forEach(visit)
  return [...names].sort()
}

it('the table names every number of the contract; `npx vitest run numbers -u` writes it anew', async () => {
  const table = `/** The names of all numbers in answers. numbers.test.ts reads them from the types, and writes this file. */
export const numberNames = \`${numberNames().join('\n')}\`
`
  await expect(table).toMatchFileSnapshot('numberNames.ts')
})
