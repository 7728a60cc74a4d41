import { defineComponent } from 'vue'
import { route, type Address } from '@/kit/route'
import { replace } from '@/kit/stack'

/** Page of the first generation: opens the page that replaced it. */
export const redirectPage = <Path extends string>(to: Address<Path>) =>
  defineComponent({
    pageLoad(query) {
      replace<string>(route(to, query))
    },
    render: () => null,
  })
