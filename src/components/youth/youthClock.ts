import { onScopeDispose, reactive } from 'vue'
import { api } from '@/config/api'
import { apiRequest } from '@/config/api/client'
import { db } from '@/config/db'
import { savedUser } from '@/config/session'
import { shopTime } from '@/domain/shopTime'
import {
  MAX_DAILY_MINUTES,
  isNight,
  mergeMinutes,
  COUNT_INTERVAL,
  watchedToday,
  addWatchTime,
  type Watched,
} from '@/domain/youth'

/** Why films and live rooms are locked. */
export const YouthLock = { none: 0, time: 1, night: 2 } as const
type Lock = (typeof YouthLock)[keyof typeof YouthLock]

/**
 * Limits the time for films and live rooms in youth mode. Their page keeps it in its data, calls `start` when it is
 * shown and `stop` when it is hidden, plays nothing while there is a `lock`, and shows `youth/addicted` for it.
 * `isWatching`: whether the time counts at the moment.
 */
export function youthClock(isWatching = () => true) {
  let timer: ReturnType<typeof setInterval> | undefined
  let watched: Watched
  let isShown = false

  function isYouthMode() {
    const user = savedUser()
    return Boolean(user?.id && user.adolescent_pass)
  }

  const clock = reactive({
    isOn: isYouthMode(),
    lock: YouthLock.none as Lock,

    start() {
      isShown = true
      begin()
      void updateMode()
    },
    stop() {
      isShown = false
      clearInterval(timer)
    },
    /** Called after a password was entered, right or wrong. */
    change({ isExtend }: { isExtend: boolean }) {
      // The server also refuses the right password if youth mode is off.
      if (!isExtend) return void updateMode()
      watched = watchedToday(undefined, shopTime())
      save()
      // The user may have left the page before the reply.
      if (isShown) begin()
      void reportMinutes(0)
    },
  })

  function begin() {
    clearInterval(timer)
    clock.isOn = isYouthMode()
    clock.lock = YouthLock.none
    if (!clock.isOn || closeAtNight()) return
    watched = watchedToday((db.get('cachePlayTime') || {})[savedUser()!.id], shopTime())
    save()
    if (watched.distion >= MAX_DAILY_MINUTES) lockFilms(YouthLock.time)
    else timer = setInterval(tick, COUNT_INTERVAL * 1000)
  }

  /** Another phone may have turned youth mode on or off. */
  async function updateMode() {
    if (!savedUser()) return
    await apiRequest('user.info', {}, { isBackground: true })
    if (isShown && clock.isOn !== isYouthMode()) begin()
  }

  function lockFilms(lock: Lock) {
    clock.lock = lock
    clearInterval(timer)
  }

  function closeAtNight() {
    if (isNight(shopTime())) lockFilms(YouthLock.night)
    return clock.lock === YouthLock.night
  }

  /** Keeps the times of other users of this phone. */
  function save() {
    db.set('cachePlayTime', { ...(db.get('cachePlayTime') || {}), [savedUser()!.id]: watched })
  }

  function tick() {
    // The login may have ended meanwhile.
    if (!savedUser()) return clock.stop()
    if (isWatching()) {
      const { distion } = watched
      watched = addWatchTime(watched)
      save()
      if (watched.distion > distion) void reportMinutes(watched.distion)
    }
    closeAtNight()
  }

  async function reportMinutes(minute: number) {
    const reply = await api.user_screen_usage_time({ minute })
    // Ignores a reply that comes after the next minute was counted.
    if (!reply || !savedUser() || watched.distion !== minute) return
    watched = { ...watched, distion: mergeMinutes(minute, reply.data.screen_usage_time) }
    save()
    if (watched.distion >= MAX_DAILY_MINUTES && !clock.lock) lockFilms(YouthLock.time)
  }

  onScopeDispose(clock.stop)
  return clock
}
