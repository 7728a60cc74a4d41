import { startServer } from '../server/server'

/** What `startBackend` starts: it ends with whoever did, and answers each message with the work it has done. */
const [port, app] = process.argv.slice(2)
await startServer({ port: Number(port), host: '127.0.0.1', app: app! })
process.on('message', () => process.send!(process.cpuUsage()))
process.on('disconnect', () => process.exit())
process.send!('ready')
