import type { LotteryTask } from '@/contract/addonsturntable'

export const ORDER = 1
const SHARE = 2

export interface Task extends Omit<LotteryTask, 'code'> {
  code: typeof ORDER | typeof SHARE
}

/** Tasks that this app knows. If there are two of a kind, the later one counts. */
export const knownTasks = (tasks: LotteryTask[] = []): Task[] =>
  ([ORDER, SHARE] as const).flatMap((code) => {
    const task = tasks.findLast((one) => Number(one.code) === code)
    return task ? { ...task, code } : []
  })
