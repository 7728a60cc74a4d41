import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Database } from './database'
import { addressesOf, findPortProblem, isLocal } from './network'

const port = Number(process.env.PORT ?? 5180)
const host = process.env.HOST ?? '127.0.0.1'
const folder = (name: string) => fileURLToPath(new URL(`../${name}`, import.meta.url))
/** Folder for the saved data, by default one for each port. With an empty DATA, nothing is saved. */
const data = process.env.DATA ?? folder(`data/${port}`)
const isDev = process.argv.includes('--dev')

function exitWithError(reason: string): never {
  console.error(reason)
  process.exit(1)
}

const [major = 0, minor = 0] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19))
  exitWithError(`Node ${process.versions.node} is too old: 20.19 or newer is needed.`)

// Checks the ports before the build, which takes a while.
for (const [candidate, purpose] of [
  [port, ''],
  [port + 1, `, which the H5 site needs beside ${port},`],
] as const) {
  const problem =
    Number.isInteger(candidate) && candidate > 0
      ? await findPortProblem(candidate, host)
      : 'is no port that a browser could open'
  if (problem) exitWithError(`Port ${candidate}${purpose} ${problem}. Choose another with PORT=…`)
}

let database: Database | undefined
if (data)
  try {
    mkdirSync(data, { recursive: true, mode: 0o700 })
    // Locks the data before the build: until that is done, the port stays free, and a second server could start.
    // Imported only here, so that errors while loading the file are caught, too.
    const { openDatabase } = await import('./database')
    database = openDatabase(data)
  } catch (error) {
    const { code, message } = error as NodeJS.ErrnoException
    exitWithError(
      code === 'SQLITE_BUSY'
        ? `Another backend keeps its data in ${data}, or a tool has store.db there open. Stop it first, or set another folder with DATA=…`
        : `No data can be saved in ${data}: ${message}. Set another folder with DATA=…, or save nothing with an empty DATA=`,
    )
  }

if (process.argv.includes('--build')) {
  console.info('Building the app, which takes half a minute …')
  const { status } = spawnSync('npx', ['vite', 'build', '--logLevel', 'warn'], { stdio: 'inherit' })
  if (status) process.exit(status)
}
if (!isDev && !existsSync(folder('dist')))
  exitWithError('The app is not built yet: run "npm run build", or "npm start", which does.')

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit())
const { startServer } = await import('./server')
await startServer({
  port,
  host,
  app: isDev ? 'source' : folder('dist'),
  appOrigin: process.env.APP_ORIGIN,
  data: database,
})

console.info(
  `澜禾汇  ${addressesOf(host)
    .map((address) => `http://${address}:${port}`)
    .join('  ')}`,
)
if (!isLocal(host))
  console.info(
    'Anybody in this network can use the simulated login and payment: use this only in a network that you trust.\n' +
      'Camera, microphone and location do not work over http.',
  )
