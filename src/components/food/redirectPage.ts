import { defineComponent } from 'vue'
import { route, type Address } from '@/kit/route'
import { replace } from '@/kit/stack'

/** A page of the first generation: old links and codes still name it, and get the one that took its place. */
export const redirectPage = <Path extends string>(to: Address<Path>) =>
  defineComponent({
    pageLoad(query) {
      replace<string>(route(to, query))
    },
    render: () => null,
  })
