import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { addressesOf, hindrance, isLocal } from './network'
import { startServer } from './server'

const port = Number(process.env.PORT ?? 5180)
const host = process.env.HOST ?? '127.0.0.1'
const folder = (name: string) => fileURLToPath(new URL(`../${name}`, import.meta.url))
/** Each port has a shop of its own. An empty DATA keeps nothing. */
const data = process.env.DATA ?? folder(`data/${port}`)
const isDev = process.argv.includes('--dev')

function giveUp(reason: string): never {
  console.error(reason)
  process.exit(1)
}

// Told before the build: nobody should wait for it in vain.
for (const [one, use] of [
  [port, ''],
  [port + 1, `, which the H5 site needs beside ${port},`],
] as const) {
  const problem = await hindrance(one, host)
  if (problem) giveUp(`Port ${one}${use} ${problem}. Choose another with PORT=…`)
}

if (process.argv.includes('--build')) {
  const { status } = spawnSync('npx', ['vite', 'build', '--logLevel', 'warn'], { stdio: 'inherit' })
  if (status) process.exit(status)
}
if (!isDev && !existsSync(folder('dist')))
  giveUp('The app is not built yet: run "npm run build", or "npm start", which does.')

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit())
await startServer({ port, host, app: isDev ? 'source' : folder('dist'), data })

console.info(
  `澜禾汇  ${addressesOf(host)
    .map((address) => `http://${address}:${port}`)
    .join('  ')}`,
)
if (!isLocal(host))
  console.info('Everybody in this network can sign in and pay as in a trial: let in only whom you trust.')
