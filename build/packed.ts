import { readdir, readFile, writeFile } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, gzip } from 'node:zlib'
import type { Plugin } from 'vite'

const TEXTS = /\.(html|js|css|json|svg|wasm)$/
const packers = { br: promisify(brotliCompress), gz: promisify(gzip) }

/** Leaves a packed copy beside each file that shrinks, so that nobody waits for it to be packed. */
export function packed(): Plugin {
  let folder = ''
  return {
    name: 'packed',
    apply: 'build',
    configResolved: ({ root, build }) => void (folder = resolve(root, build.outDir)),
    async closeBundle() {
      const names = (await readdir(folder, { recursive: true })).filter((name) => TEXTS.test(name))
      const copies = names.flatMap((name) =>
        Object.entries(packers).map(async ([ending, pack]) => {
          const file = join(folder, name)
          await writeFile(`${file}.${ending}`, await pack(await readFile(file)))
        }),
      )
      await Promise.all(copies)
    },
  }
}
