import { defineComponent, h, type Component } from 'vue'

type PropsOf<Body> = Body extends abstract new (...args: never) => { $props: infer Props } ? Props : never

/** Creates a page that consists of one component, which always gets the same props. */
export const createPage = <Body extends Component>(body: Body, props: PropsOf<Body>) =>
  defineComponent({ render: () => h(body, props) })
