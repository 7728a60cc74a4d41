import { fileURLToPath } from 'node:url'
import ts from 'typescript'
import type { MethodName } from '../src/contract'

/** Reads the types of all replies from the contract, with the TypeScript compiler. */

const root = fileURLToPath(new URL('../src/contract/index.ts', import.meta.url))
const program = ts.createProgram([root], {
  strict: true,
  target: ts.ScriptTarget.ES2022,
  module: ts.ModuleKind.ESNext,
  moduleResolution: ts.ModuleResolutionKind.Bundler,
  types: [],
})
const checker = program.getTypeChecker()

/** Types that a value can have: one, or all members of a union. */
export type PromisedTypes = readonly ts.Type[]

const membersOf = (type: ts.Type): ts.Type[] => (type.isUnion() ? type.types.flatMap(membersOf) : [type])
const isAny = (type: ts.Type) => (type.flags & (ts.TypeFlags.Unknown | ts.TypeFlags.Any)) !== 0
const isNumber = (type: ts.Type) => (type.flags & ts.TypeFlags.NumberLike) !== 0
const isList = (type: ts.Type): boolean =>
  checker.isArrayType(type) || checker.isTupleType(type) || (type.isIntersection() && type.types.some(isList))
const isRecord = (type: ts.Type) => !!(type.flags & ts.TypeFlags.Object) || type.isIntersection()

const memo = new Map<string, PromisedTypes>()

export function replyTypes(method: MethodName): [data: PromisedTypes, beside: PromisedTypes] {
  const known = (part: string) => memo.get(`${method} ${part}`)
  if (!known('data')) {
    const contract = checker.getExportsOfModule(checker.getSymbolAtLocation(program.getSourceFile(root)!)!)
    const methods = checker.getTypeOfSymbol(contract.find(({ name }) => name === 'methods')!)
    const one = checker.getTypeOfSymbol(methods.getProperty(method)!)
    const types = checker.getNonNullableType(checker.getTypeOfSymbol(one.getProperty('types')!))
    const [data, beside] = checker.getTypeArguments(
      types.getCallSignatures()[0]!.getReturnType() as ts.TypeReference,
    )
    memo.set(`${method} data`, membersOf(data!))
    memo.set(`${method} beside`, membersOf(beside!))
  }
  return [known('data')!, known('beside')!]
}

export const isUntyped = (promised: PromisedTypes) => promised.some(isAny)

const allows = (promised: PromisedTypes, flag: ts.TypeFlags) => promised.some((type) => type.flags & flag)
export const mayBeNull = (promised: PromisedTypes) => allows(promised, ts.TypeFlags.Null)
export const mayBeMissing = (promised: PromisedTypes) =>
  allows(promised, ts.TypeFlags.Undefined | ts.TypeFlags.Void)

export const mayBeNumber = (promised: PromisedTypes) => promised.some(isNumber)

/** Whether the value is always a number, if it is there at all. */
export const isNumeric = (promised: PromisedTypes) =>
  mayBeNumber(promised) &&
  promised.every((type) => isNumber(type) || mayBeNull([type]) || mayBeMissing([type]))

export const elementTypes = (promised: PromisedTypes): PromisedTypes =>
  promised
    .filter((type) => isList(type))
    .flatMap((type) => membersOf(checker.getIndexTypeOfType(type, ts.IndexKind.Number)!))

const records = (promised: PromisedTypes) => promised.filter((type) => isRecord(type) && !isList(type))

/** Types of the values of a record whose keys are not named in the contract, such as ids. */
export const valueTypes = (promised: PromisedTypes): PromisedTypes =>
  records(promised).flatMap((type) => {
    const indexType =
      checker.getIndexTypeOfType(type, ts.IndexKind.String) ??
      checker.getIndexTypeOfType(type, ts.IndexKind.Number)
    return indexType ? membersOf(indexType) : []
  })

export interface Field {
  types: PromisedTypes
  mayBeMissing: boolean
}

const fields = new WeakMap<PromisedTypes, Map<string, Field>>()

/** Named fields of a record. In a union of records, a field that one of them does not have can be missing. */
export function fieldsOf(promised: PromisedTypes): Map<string, Field> {
  const known = fields.get(promised)
  if (known) return known
  const forms = records(promised)
  const found = new Map<string, Field & { count: number }>()
  for (const form of forms)
    for (const property of checker.getPropertiesOfType(form)) {
      const types = membersOf(checker.getTypeOfSymbol(property))
      const before = found.get(property.name)
      found.set(property.name, {
        types: [...(before?.types ?? []), ...types],
        mayBeMissing:
          !!before?.mayBeMissing || !!(property.flags & ts.SymbolFlags.Optional) || mayBeMissing(types),
        count: (before?.count ?? 0) + 1,
      })
    }
  for (const field of found.values()) field.mayBeMissing ||= field.count < forms.length
  fields.set(promised, found)
  return found
}
