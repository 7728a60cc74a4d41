import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const codeOf = (error: unknown) => (error as NodeJS.ErrnoException).code

/**
 * What a running process is known by; nothing when it has ended. Ids are given again, most of all after the machine has
 * stopped: where the system tells when a process began, that belongs to its name.
 */
function nameOf(pid: number) {
  try {
    if (!existsSync('/proc/self/stat')) return process.kill(pid, 0) && String(pid)
    const [state, ...figures] = readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ').at(-1)!.split(' ')
    // It is listed until its parent has heard of its end.
    return state === 'Z' ? undefined : `${pid}-${figures[18]}`
  } catch {
    return undefined
  }
}

/**
 * Makes this process the only one that writes to a folder, until it ends. Gives the id of another that has it already.
 *
 * The lock is a folder with a file of its holder's name. A folder can be put in the place of an empty one only, and
 * in one step: of two who find a dead holder at once, neither can take away the lock of the other.
 */
export function lockFolder(folder: string): number | undefined {
  const lock = join(folder, 'lock')
  const own = nameOf(process.pid)!
  for (;;) {
    for (const name of existsSync(lock) ? readdirSync(lock) : []) {
      const pid = parseInt(name)
      if (name !== own && name === nameOf(pid)) return pid
      rmSync(join(lock, name), { force: true })
    }
    const coming = `${lock}.${own}`
    mkdirSync(coming, { recursive: true })
    writeFileSync(join(coming, own), '')
    try {
      renameSync(coming, lock)
      process.on('exit', () => rmSync(join(lock, own), { force: true }))
      return undefined
    } catch (error) {
      rmSync(coming, { recursive: true })
      if (codeOf(error) !== 'ENOTEMPTY' && codeOf(error) !== 'EEXIST') throw error
    }
  }
}
