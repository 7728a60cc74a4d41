import type { CartContents } from '@/contract/cart'

/** The part of a cart that this file needs. */
interface Contents {
  list: { id: number }[]
}

/** A change that the user already sees but the server has not confirmed. */
interface Change<Cart extends Contents> {
  ids: number[]
  /** New values for the lines; null removes the lines. */
  to: Partial<Cart['list'][number]> | null
  /** Resolves to a falsy value if the request fails or is refused. */
  send(): Promise<unknown>
  isSent?: boolean
}

export interface LiveCart<Cart extends Contents = CartContents> {
  /** The cart without the pending changes; null until it has loaded. */
  stored: Cart | null
  changes: Change<Cart>[]
  /** True only if no change is pending and the cart was loaded after the last one. */
  isSettled: boolean
  /** The cart with all pending changes. A change that fails disappears from it. */
  readonly shown: Cart | null
  /**
   * Shows a change at once and calls `sync` after `delay` ms, unless another change or `sync` comes first. The change
   * replaces an unsent one of the same lines and fields.
   */
  change(change: Change<Cart>, delay?: number): void
  /**
   * Sends pending changes and loads the cart. Resolves to false if a change failed or is still pending, or if the cart
   * could not be loaded.
   */
  sync(): Promise<boolean>
}

const changeKey = ({ ids, to }: Pick<Change<Contents>, 'ids' | 'to'>) => `${ids} ${Object.keys(to ?? {})}`

function withChange<Cart extends Contents>(contents: Cart, { ids, to }: Change<Cart>): Cart {
  const changedIds = new Set(ids)
  const isChanged = (line: { id: number }) => changedIds.has(line.id)
  const list = to
    ? contents.list.map((line) => (isChanged(line) ? { ...line, ...to } : line))
    : contents.list.filter((line) => !isChanged(line))
  return freezeContents({ ...contents, list })
}

/** Freezes the cart, so that Vue does not track each of its lines. The cart is replaced, never modified. */
const freezeContents = <Cart extends Contents>(contents: Cart): Cart => Object.freeze(contents)

/** A cart that shows changes at once. Its requests run one after another, so that no reply can undo a later tap. */
export function liveCart<Cart extends Contents = CartContents>(
  load: () => Promise<Cart | false>,
): LiveCart<Cart> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isSyncRequested = false
  let currentSync: Promise<boolean> | null = null

  async function run(cart: LiveCart<Cart>) {
    let isAccepted = true
    while (isSyncRequested) {
      isSyncRequested = false
      while (cart.changes[0]) {
        const [change] = cart.changes
        change.isSent = true
        if (await change.send()) cart.stored = withChange(cart.stored!, change)
        else isAccepted = false
        cart.changes.shift()
      }
      const contents = await load()
      if (contents) cart.stored = freezeContents(contents)
      cart.isSettled = Boolean(contents) && !cart.changes.length
    }
    return isAccepted && cart.isSettled
  }

  return {
    stored: null,
    changes: [],
    isSettled: false,
    get shown() {
      return this.stored && this.changes.reduce<Cart>(withChange, this.stored)
    },
    change(change, delay = 0) {
      this.changes = this.changes.filter((one) => one.isSent || changeKey(one) !== changeKey(change))
      this.changes.push(change)
      this.isSettled = false
      clearTimeout(timer)
      timer = setTimeout(() => void this.sync(), delay)
    },
    sync() {
      clearTimeout(timer)
      isSyncRequested = true
      this.isSettled = false
      currentSync ??= run(this).finally(() => (currentSync = null))
      return currentSync
    },
  }
}
