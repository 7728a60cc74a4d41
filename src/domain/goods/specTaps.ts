import type { Sku } from '@/contract/goods'

/**
 * What a shopper taps among the specifications of a goods, also while answers are on their way. A value names the SKU that
 * it makes together with the other values of the current one, so taps are followed one after the other.
 */
export function specTaps(current: () => Sku, turnTo: (product_id: number) => Promise<boolean>) {
  let following: Promise<boolean> | undefined
  return {
    /** By group: the value that was tapped, until its SKU is the current one. */
    tapped: {} as Record<string, string>,
    get isFollowed() {
      return !Object.keys(this.tapped).length
    },

    tap(group: number, name: string) {
      this.tapped[group] = name
      return this.follow()
    },
    /** True once the current SKU is what was tapped. What did not come stays tapped, and is asked for again. */
    follow() {
      return (following ??= this.turn().finally(() => (following = undefined)))
    },
    async turn() {
      while (!this.isFollowed) {
        const [group, name] = Object.entries(this.tapped)[0]!
        const value = current().default_spes_desc[Number(group)]?.fenlei.find((one) => one.name === name)
        if (value?.product_id && !(await turnTo(value.product_id))) return false
        if (this.tapped[group] === name) delete this.tapped[group]
        // It is not made in this combination.
        if (!value?.product_id) return false
      }
      return true
    },
  }
}
