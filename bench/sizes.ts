import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'

interface Chunk {
  file: string
  imports?: string[]
  isEntry?: boolean
}

type Manifest = Record<string, Chunk>

/** Script sizes in kB gzipped: what the start needs, the home page among it, and what each other page adds. */
export async function scriptSizes(dist: string) {
  const manifest = JSON.parse(await readFile(join(dist, '.vite/manifest.json'), 'utf8')) as Manifest

  function withImports(key: string, found = new Set<string>()) {
    if (found.has(key)) return found
    found.add(key)
    manifest[key]?.imports?.forEach((one) => withImports(one, found))
    return found
  }

  const sizes = new Map<string, number>()
  async function weigh(keys: Iterable<string>) {
    let total = 0
    for (const key of keys) {
      const file = manifest[key]!.file
      if (!sizes.has(file)) sizes.set(file, gzipSync(await readFile(join(dist, file))).length / 1000)
      total += sizes.get(file)!
    }
    return total
  }

  const entry = Object.keys(manifest).find((key) => manifest[key]!.isEntry)!
  const start = withImports(entry)
  const pages = await Promise.all(
    Object.keys(manifest)
      .filter((key) => /^src\/(pages|pages-boost|pages-live|topic|b2b)\/.*\.vue$/.test(key))
      .map(async (key) => ({
        page: key,
        kB: await weigh([...withImports(key)].filter((one) => !start.has(one))),
      })),
  )
  return { start: await weigh(start), pages: pages.sort((a, b) => b.kB - a.kB) }
}
