import { defineAsyncComponent, type Component } from 'vue'

const RETRY_DELAY = 2000

/** What the page shows asks for its pictures first. */
const pageStands = () => new Promise((done) => setTimeout(done))

/** A part that nobody sees at first, such as a sheet: its code comes when its page stands, and before it is asked for. */
export const later = <Part extends Component>(loader: () => Promise<{ default: Part }>) =>
  defineAsyncComponent({
    loader: async () => {
      await pageStands()
      return (await loader()).default
    },
    onError: (_error, retry) => setTimeout(retry, RETRY_DELAY),
  })
