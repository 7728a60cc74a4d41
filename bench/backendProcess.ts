import { startServer } from '../server/server'

/** Started by `startBackend`. Ends with its parent process, and replies to each message with its CPU usage. */
const [port, app] = process.argv.slice(2)
await startServer({ port: Number(port), host: '127.0.0.1', app: app! })
process.on('message', () => process.send!(process.cpuUsage()))
process.on('disconnect', () => process.exit())
process.send!('ready')
