import { onScopeDispose, reactive } from 'vue'
import { api } from '@/config/api'
import { db } from '@/config/db'
import { knownUser } from '@/config/session'
import { DAILY, isNight, minutesAfter, STEP, watchedToday, watchOn, type Watched } from '@/domain/youth'

/** Why nothing plays. */
export const YouthLock = { none: 0, time: 1, night: 2 } as const
type Lock = (typeof YouthLock)[keyof typeof YouthLock]

/**
 * What youth mode allows. A page with films keeps one in its data, calls `begin` on every show and `rest` when it hides,
 * plays nothing while there is a `lock`, and draws it with `youth/addicted`. `counts`: whether this moment is one of
 * watching.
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
    /** A guardian has given his password, or a wrong one. */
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

  /** What others have watched on this phone stays. */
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
    // An answer that took longer than a minute tells of the past.
    if (!reply || !knownUser() || watched.distion !== minute) return
    watched = { ...watched, distion: minutesAfter(minute, reply.data.screen_usage_time) }
    keep()
    if (watched.distion >= DAILY && !clock.lock) close(YouthLock.time)
  }

  onScopeDispose(clock.stop)
  return clock
}
