import type { Plugin } from 'postcss'

const LENGTH = /(-?\d*\.?\d+)rpx\b/g

/** One rpx is 1/750 of the phone's width. The phone's frame is the only size container, so cqw is that width. */
export function rpxToCqw(css: string) {
  return css.replace(LENGTH, (_, n: string) => `${+(Number(n) / 7.5).toFixed(4)}cqw`)
}

export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(decl) {
      if (decl.value.includes('rpx')) decl.value = rpxToCqw(decl.value)
    },
  }
}
