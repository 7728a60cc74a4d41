import type { Plugin } from 'postcss'

const LENGTH = /(-?\d*\.?\d+)rpx\b/g

/**
 * One rpx is 1/750 of the phone's width, one rem a hundred of them (see html in src/styles/base.css). In units of a
 * container the browser would work out the style of each element anew, also of a hundred equal cards.
 */
export function rpxToRem(css: string) {
  return css.replace(LENGTH, (_, n: string) => `${+(Number(n) / 100).toFixed(4)}rem`)
}

export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(decl) {
      if (decl.value.includes('rpx')) decl.value = rpxToRem(decl.value)
    },
  }
}
