import { mkdir, mkdtemp, readdir, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { installRelease } from './release'

const DAY = 24 * 60 * 60 * 1000

it('keeps the files of a release until four weeks after the next one', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'release-'))
  const build = async (day: number, ...assets: string[]) => {
    await mkdir(join(folder, '.next/assets'), { recursive: true })
    for (const name of [...assets.map((name) => `assets/${name}`), 'index.html'])
      await writeFile(join(folder, '.next', name), '')
    await installRelease(folder, day * DAY)
    return readdir(join(folder, 'assets'))
  }
  await build(0, 'same.js', 'first.js', 'first.js.br')
  // The first release was in use until day 50: its four weeks begin then.
  expect(await build(50, 'same.js', 'second.js')).toEqual(['first.js', 'first.js.br', 'same.js', 'second.js'])
  expect(await build(60, 'same.js', 'third.js')).toHaveLength(5)
  expect(await build(79, 'same.js', 'fourth.js')).toEqual(['fourth.js', 'same.js', 'second.js', 'third.js'])
})
