import { spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { createServer } from 'node:net'
import { networkInterfaces } from 'node:os'
import { fileURLToPath } from 'node:url'
import { isLocal, startServer } from './server'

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

async function isTaken(one: number) {
  const trial = createServer().listen({ port: one, host })
  try {
    await once(trial, 'listening')
    return false
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EADDRINUSE'
  } finally {
    trial.close()
  }
}

/** Where a phone in the same network finds the app. */
function addresses() {
  const all = Object.values(networkInterfaces()).flatMap((found) => found ?? [])
  return all.filter(({ family, internal }) => family === 'IPv4' && !internal).map(({ address }) => address)
}

// Told before the build: nobody should wait for it in vain.
if (await isTaken(port)) giveUp(`Port ${port} is in use. Choose another with PORT=…`)
if (await isTaken(port + 1))
  giveUp(`Port ${port + 1} is in use, which the H5 site needs beside ${port}. Choose another with PORT=…`)

if (process.argv.includes('--build')) {
  const { status } = spawnSync('npx', ['vite', 'build', '--logLevel', 'warn'], { stdio: 'inherit' })
  if (status) process.exit(status)
}
if (!isDev && !existsSync(folder('dist')))
  giveUp('The app is not built yet: run "npm run build", or "npm start", which does.')

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit())
await startServer({ port, host, app: isDev ? 'source' : folder('dist'), data })

if (isLocal(host)) console.info(`澜禾汇  http://${host}:${port}`)
else {
  const shown = host === '0.0.0.0' ? addresses() : [host]
  console.info(`澜禾汇  ${shown.map((address) => `http://${address}:${port}`).join('  ')}`)
  console.info('Everybody in this network can sign in and pay as in a trial: let in only whom you trust.')
}
