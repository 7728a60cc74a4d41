import type { Directive } from 'vue'
import { uptime } from './system'

/** On release, `leave` is called beyond this share of the sheet's height, or above this speed in px per millisecond. */
const CLOSE_DISTANCE = 1 / 3
const CLOSE_SPEED = 0.5
/** Distance in px from which the direction of a touch is clear. */
const MIN_DISTANCE = 6

interface Pull {
  x: number
  y: number
  at: number
  height: number
  isOn: boolean
}

function isScrolled(target: Element | null, sheet: Element) {
  for (let one = target; one && one !== sheet; one = one.parentElement)
    if (one.scrollTop > 0 || one.matches('input, textarea, [role=listbox]')) return true
  return false
}

/**
 * Lets the user close a sheet by pulling it down, unless the touch begins in scrolled content, an input or a list box.
 * While it is pulled, `--pulled` is the distance in px and `--gone` its share of the height. On release, `leave` may
 * close the sheet, and resolves to whether it does.
 */
function enablePull(layer: HTMLElement, leave: () => Promise<boolean>) {
  let pull: Pull | null = null
  const setPulled = (px: number, height = 1) => {
    layer.style.setProperty('--pulled', `${px}px`)
    layer.style.setProperty('--gone', String(Math.min(1, px / height)))
  }
  const listeners = {
    touchstart({ touches, target }: TouchEvent) {
      // A second finger ends the pull.
      if (pull?.isOn) listeners.touchcancel()
      const sheet = layer.firstElementChild!
      const { clientX: x, clientY: y } = touches[0]!
      const isFree = touches.length === 1 && sheet.contains(target as Node)
      pull =
        isFree && !isScrolled(target as Element, sheet)
          ? { x, y, at: uptime(), height: sheet.clientHeight, isOn: false }
          : null
    },
    touchmove({ touches }: TouchEvent) {
      if (!pull) return
      const { clientX, clientY } = touches[0]!
      const [x, y] = [clientX - pull.x, clientY - pull.y]
      if (!pull.isOn && Math.hypot(x, y) < MIN_DISTANCE) return
      // A touch that starts upwards or sideways scrolls or swipes.
      if (!pull.isOn && Math.abs(x) >= y) return void (pull = null)
      pull.isOn = true
      layer.classList.add('is-pulled')
      setPulled(Math.max(0, y), pull.height)
    },
    async touchend({ changedTouches }: TouchEvent) {
      if (!pull?.isOn) return
      const distance = changedTouches[0]!.clientY - pull.y
      const isLeaving =
        distance > pull.height * CLOSE_DISTANCE || distance / (uptime() - pull.at) > CLOSE_SPEED
      pull = null
      layer.classList.remove('is-pulled')
      if (!isLeaving || !(await leave())) setPulled(0)
    },
    touchcancel() {
      pull = null
      layer.classList.remove('is-pulled')
      setPulled(0)
    },
  }
  for (const [name, listener] of Object.entries(listeners))
    layer.addEventListener(name, listener as EventListener, { passive: true })
}

/** Use `v-pulls="leave"`. Without a value, the sheet cannot be pulled. */
export const pulls: Directive<HTMLElement, (() => Promise<boolean>) | undefined> = {
  mounted: (layer, { value }) => void (value && enablePull(layer, value)),
}
