import { defineAsyncComponent, type Component } from 'vue'

const RETRY_DELAY = 2000

/** A part that nobody sees at first, such as a sheet: its code comes when its page stands, and before it is asked for. */
export const later = <Part extends Component>(loader: () => Promise<{ default: Part }>) =>
  defineAsyncComponent({
    loader: () => loader().then((module) => module.default),
    onError: (_error, retry) => setTimeout(retry, RETRY_DELAY),
  })
