import { defineAsyncComponent, type Component, type ComponentPublicInstance } from 'vue'
import { loadForTap, toast } from '@/kit/ui'

const RETRY_DELAY = 2000

/** Code that is still loading. */
const loadingCode = new Set<Promise<unknown>>()

/** Lets other tasks run first, such as requests for pictures, or the rendering of a component that has loaded. */
const waitForOtherTasks = () => new Promise((done) => setTimeout(done))

/**
 * A component whose code is loaded after it is first rendered. A sheet is usually rendered while it is closed, so that
 * the user need not wait for it.
 */
export const lazyComponent = <Part extends Component>(loader: () => Promise<{ default: Part }>) =>
  defineAsyncComponent({
    loader() {
      const code = waitForOtherTasks()
        .then(loader)
        .then((module) => module.default)
        .finally(() => loadingCode.delete(code))
      loadingCode.add(code)
      return code
    },
    onError: (_error, retry) => setTimeout(retry, RETRY_DELAY),
  })

type Part = abstract new (...args: never) => unknown

/**
 * Calls `act` with the component that `ref` names. Waits while its code loads: otherwise the user would have to tap
 * again.
 */
export async function withLoadedRef<P extends Part>(
  page: Pick<ComponentPublicInstance, '$' | '$refs'>,
  ref: string,
  act: (part: InstanceType<P>) => unknown,
) {
  const isWaiting = () => !page.$refs[ref] && loadingCode.size > 0
  async function waitForCode() {
    while (isWaiting()) {
      await Promise.race(loadingCode).catch(() => {})
      await waitForOtherTasks()
    }
    return true
  }
  // The user may go back while the code loads.
  if (isWaiting() && !(await loadForTap(waitForCode))) return
  const part = page.$refs[ref] as InstanceType<P> | null | undefined
  if (part) await act(part)
  // After the user has left, there is no part, but also no error.
  else if (!page.$.isUnmounted) toast('网络错误,请重试')
}
