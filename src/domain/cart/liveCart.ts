import type { CartContents } from '@/contract/cart'

/** What the server says of a cart: its lines, and whatever stands beside them. */
interface Contents {
  list: { id: number }[]
}

/** A change that the user already sees and the server still has to agree to. */
interface Change<Cart extends Contents> {
  ids: number[]
  /** What becomes of the lines; null takes them out. */
  to: Partial<Cart['list'][number]> | null
  /** Gives something falsy when the server refused. */
  send(): Promise<unknown>
  isSent?: boolean
}

export interface LiveCart<Cart extends Contents = CartContents> {
  /** What the server said last; null before its first word. */
  stored: Cart | null
  changes: Change<Cart>[]
  /** The server knows every change, and the screen shows what came of them. */
  isSettled: boolean
  /** The cart as the user wants it. A refused change vanishes from it. */
  readonly shown: Cart | null
  /** Shows a change now and sends it after a pause, in which a newer one may take its place. */
  change(change: Change<Cart>, pause?: number): void
  /** Sends what is waiting and loads the cart. False when anything was refused or could not be had. */
  sync(): Promise<boolean>
}

const subject = ({ ids, to }: Pick<Change<Contents>, 'ids' | 'to'>) => `${ids} ${Object.keys(to ?? {})}`

function withChange<Cart extends Contents>(contents: Cart, { ids, to }: Change<Cart>): Cart {
  const meant = new Set(ids)
  const isMeant = (line: { id: number }) => meant.has(line.id)
  const list = to
    ? contents.list.map((line) => (isMeant(line) ? { ...line, ...to } : line))
    : contents.list.filter((line) => !isMeant(line))
  return whole({ ...contents, list })
}

/** Contents are replaced, never changed: a page need not watch each line of a full cart for that. */
const whole = <Cart extends Contents>(contents: Cart): Cart => Object.freeze(contents)

/** A cart that answers at once. It talks to the server in one row, so no reply can undo a later tap. */
export function liveCart<Cart extends Contents = CartContents>(
  load: () => Promise<Cart | false>,
): LiveCart<Cart> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isWanted = false
  let running: Promise<boolean> | null = null

  async function run(cart: LiveCart<Cart>) {
    let isAccepted = true
    while (isWanted) {
      isWanted = false
      while (cart.changes[0]) {
        const [change] = cart.changes
        change.isSent = true
        if (await change.send()) cart.stored = withChange(cart.stored!, change)
        else isAccepted = false
        cart.changes.shift()
      }
      const contents = await load()
      if (contents) cart.stored = whole(contents)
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
    change(change, pause = 0) {
      this.changes = this.changes.filter((one) => one.isSent || subject(one) !== subject(change))
      this.changes.push(change)
      this.isSettled = false
      clearTimeout(timer)
      timer = setTimeout(() => void this.sync(), pause)
    },
    sync() {
      clearTimeout(timer)
      isWanted = true
      this.isSettled = false
      running ??= run(this).finally(() => (running = null))
      return running
    },
  }
}
