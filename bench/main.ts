import { spawnSync } from 'node:child_process'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { startServer } from '../server/server'
import { measurePhone } from './phone'
import { scriptSizes } from './sizes'

/** Builds the app and prints how heavy and how quick it is on a middling phone. Aims stand behind the figures. */
const PORT = 5990

const dist = await mkdtemp(join(tmpdir(), 'bench-'))
const build = spawnSync(
  'npx',
  ['vite', 'build', '--logLevel', 'warn', '--manifest', '--emptyOutDir', '--outDir', dist],
  {
    stdio: 'inherit',
  },
)
if (build.status !== 0) process.exit(1)

const line = (label: string, value: string, aim = '') =>
  console.info(label.padEnd(46), value.padStart(10), aim && `  aim ${aim}`)
const kB = (value: number) => `${value.toFixed(1)} kB`

const { start, pages } = await scriptSizes(dist)
line('Script, start-up and home', kB(start), '100 kB')
for (const { page, kB: size } of pages)
  if (size > 8) line(`  ${page.slice('src/'.length)}`, kB(size), '20 kB')
line(`  ${pages.filter((one) => one.kB <= 8).length} further pages, each at most`, '8.0 kB')

const server = await startServer({ port: PORT, host: '127.0.0.1', app: dist })
const figures = await measurePhone(`http://127.0.0.1:${PORT}`)
const task = figures.longestTask
line('Home, first useful picture', `${Math.round(figures.firstPicture)} ms`)
line('Home, largest paint', `${Math.round(figures.largestPaint)} ms`, '1500 ms')
for (const [page, ms] of Object.entries(figures.opening)) line(`Opening ${page}`, `${Math.round(ms)} ms`)
line('Longest task while scrolling', task ? `${Math.round(task)} ms` : '< 50 ms', '50 ms')
line('Memory kept after 50 pages', `${figures.memoryKept.toFixed(1)} MB`)
await server.close()
await rm(dist, { recursive: true })
process.exit(0)
