import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, it } from 'vitest'

const files = readdirSync('server', { recursive: true, encoding: 'utf8' })
  .filter((name) => name.endsWith('.ts') && !name.endsWith('.test.ts'))
  .map((name) => join('server', name))

const IMPORTS = /^(?:import|export) (?!type )[^'"]*?from '(\.[^']+)'/gm

const importsOf = new Map(
  files.map((file) => [
    file,
    [...readFileSync(file, 'utf8').matchAll(IMPORTS)].flatMap(([, path]) => {
      const target = join(dirname(file), path!)
      return [`${target}.ts`, join(target, 'index.ts')].filter((name) => files.includes(name))
    }),
  ]),
)

/** Files that need each other work only as long as none calls another while it loads. */
it('no file of the backend needs itself by way of others', () => {
  const isSettled = new Set<string>()
  const circles: string[] = []
  const follow = (file: string, way: string[]) => {
    if (way.includes(file)) circles.push([...way.slice(way.indexOf(file)), file].join(' → '))
    if (way.includes(file) || isSettled.has(file)) return
    for (const next of importsOf.get(file)!) follow(next, [...way, file])
    isSettled.add(file)
  }
  files.forEach((file) => follow(file, []))
  expect(circles).toEqual([])
})
