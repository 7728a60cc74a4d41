import { onScopeDispose, reactive } from 'vue'
import { api } from '@/config/api'
import { db } from '@/config/db'
import { knownUser } from '@/config/session'
import { DAILY, isNight, minutesAfter, STEP, watchedToday, watchOn, type Watched } from '@/domain/youth'

/** Why films are locked. */
export const YouthLock = { none: 0, time: 1, night: 2 } as const
type Lock = (typeof YouthLock)[keyof typeof YouthLock]

/**
 * Limits the time for films in youth mode. A page with films keeps it in its data, calls `start` when it is shown and
 * `stop` when it is hidden, plays nothing while there is a `lock`, and shows `youth/addicted` for it. `isWatching`:
 * whether the time counts at the moment.
 */
export function youthClock(counts = () => true) {
  let timer: ReturnType<typeof setInterval> | undefined
  let watched: Watched

  const clock = reactive({
    isOn: false,
    lock: YouthLock.none as Lock,

    start() {
      clock.stop()
      const user = knownUser()
      clock.isOn = Boolean(user?.id && user.adolescent_pass)
      clock.lock = YouthLock.none
      if (!clock.isOn || closeAtNight()) return
      watched = watchedToday((db.get('cachePlayTime') || {})[user!.id], Date.now())
      keep()
      if (watched.distion >= DAILY) close(YouthLock.time)
      else timer = setInterval(tick, STEP * 1000)
    },
    stop() {
      clearInterval(timer)
    },
    /** Called after a guardian has entered a password, right or wrong. */
    change({ isExtend }: { isExtend: boolean }) {
      if (!isExtend) return
      db.del('cachePlayTime')
      clock.start()
      void tell(0)
    },
  })

  function close(lock: Lock) {
    clock.lock = lock
    clock.stop()
  }

  function closeAtNight() {
    if (isNight(Date.now())) close(YouthLock.night)
    return clock.lock === YouthLock.night
  }

  /** Keeps the times of other users of this phone. */
  function keep() {
    db.set('cachePlayTime', { ...(db.get('cachePlayTime') || {}), [knownUser()!.id]: watched })
  }

  function tick() {
    // The login may have ended meanwhile.
    if (!knownUser()) return clock.stop()
    if (counts()) {
      const { distion } = watched
      watched = watchOn(watched)
      keep()
      if (watched.distion > distion) void tell(watched.distion)
    }
    closeAtNight()
  }

  async function tell(minute: number) {
    const reply = await api.user_screen_usage_time({ minute })
    // Ignores a reply that took longer than a minute.
    if (!reply || !knownUser() || watched.distion !== minute) return
    watched = { ...watched, distion: minutesAfter(minute, reply.data.screen_usage_time) }
    keep()
    if (watched.distion >= DAILY && !clock.lock) close(YouthLock.time)
  }

  onScopeDispose(clock.stop)
  return clock
}
