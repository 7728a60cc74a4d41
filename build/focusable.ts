import type { Options } from '@vitejs/plugin-vue'

type Transform = NonNullable<
  NonNullable<NonNullable<Options['template']>['compilerOptions']>['nodeTransforms']
>[number]

const ELEMENT = 1
const TEXT = 2
const ATTRIBUTE = 6
const BINDING = 7
const COMPOUND = 8

const TAPPABLE = /^(button|link)$/
const MAYBE_TAPPABLE = /'(button|link)'/

/** Adds `tabindex` to elements with the role of a button or a link, so that the keyboard can reach them. */
export const focusable: Transform = (node) => {
  if (node.type !== ELEMENT) return
  for (const { loc, ...prop } of node.props) {
    if (prop.type === ATTRIBUTE && prop.name === 'tabindex') return
    if (prop.type === ATTRIBUTE && prop.name === 'role' && TAPPABLE.test(prop.value?.content ?? '')) {
      const value = { type: TEXT, content: '0', loc } as const
      node.props.push({ type: ATTRIBUTE, name: 'tabindex', nameLoc: loc, value, loc })
      return
    }
    if (prop.type !== BINDING || !prop.exp || prop.arg?.loc.source !== 'role') continue
    if (!MAYBE_TAPPABLE.test(prop.exp.loc.source)) continue
    const exp = { type: COMPOUND, children: ['(', prop.exp, ') && 0'], loc } as typeof prop.exp
    const arg = { ...prop.arg, content: 'tabindex' } as typeof prop.arg
    node.props.push({ ...prop, loc, arg, exp })
    return
  }
}
