import { defineAsyncComponent, type Component } from 'vue'
import { toast, uiState } from '@/kit/ui'

const RETRY_DELAY = 2000

/** Code of parts that is on its way. */
const coming = new Set<Promise<unknown>>()

/** Lets go first what waits already: a page asks for its pictures, a part that has come is drawn. */
const others = () => new Promise((done) => setTimeout(done))

/** A part that nobody sees at first, such as a sheet: its code comes when its page stands, and before it is asked for. */
export const lazyComponent = <Part extends Component>(loader: () => Promise<{ default: Part }>) =>
  defineAsyncComponent({
    loader() {
      const code = others()
        .then(loader)
        .then((module) => module.default)
        .finally(() => coming.delete(code))
      coming.add(code)
      return code
    },
    // What stays away is asked for less and less.
    onError: (_error, retry, _fail, attempts) => setTimeout(retry, RETRY_DELAY * attempts),
  })

type Part = abstract new (...args: never) => unknown

/** Does something with the part of a page that `ref` names. Whoever taps before its code has come need not tap again. */
export async function withLoadedRef<P extends Part>(
  page: { $refs: Record<string, unknown> },
  ref: string,
  act: (part: InstanceType<P>) => unknown,
) {
  if (!page.$refs[ref] && coming.size) {
    uiState.opening++
    while (!page.$refs[ref] && coming.size) {
      await Promise.race(coming).catch(() => {})
      await others()
    }
    uiState.opening--
  }
  const part = page.$refs[ref] as InstanceType<P> | null | undefined
  if (part) await act(part)
  else toast('网络错误,请重试')
}
