import type { Plugin } from 'postcss'

const LENGTH = /(-?\d*\.?\d+)rpx\b/g

/**
 * One rem is 100 rpx. The width of the screen, at most 480 px, is 750 rpx (see `html` in src/styles/base.css).
 * Container units would be slower: the browser would compute the style of every element separately, even for equal
 * cards.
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
