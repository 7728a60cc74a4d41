import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { startServer } from './server'

const port = Number(process.env.PORT ?? 5180)
const host = process.env.HOST ?? '127.0.0.1'
const isDev = process.argv.includes('--dev')
const dist = fileURLToPath(new URL('../dist', import.meta.url))

if (!isDev && !existsSync(dist)) {
  console.error('The app is not built yet: run "npm run build", or "npm start", which does.')
  process.exit(1)
}

await startServer({ port, host, app: isDev ? 'source' : dist })
console.info(`澜禾汇  http://${host === '0.0.0.0' ? 'localhost' : host}:${port}`)
