import type { BesideOf, DataOf, MethodName, Methods, RequestOf } from '../src/contract'
import { LOGIN_EXPIRED } from '../src/contract/codes'
import type { User } from './store'

/** The context of a request to a server method. */
export interface Call {
  token: string
  /** The signed-in user, or null for a guest. */
  user: User | null
  /** The signed-in user; refuses guests with `LOGIN_EXPIRED`. */
  requireUser(): User
  /** Unix seconds. */
  now: number
  /** Address under which the app reached the server, for links in replies. */
  origin: string
  deviceId: string
  /** IP address of the client. */
  sender: string
}

/** A reply with further fields beside `data`. */
export class Reply<Data, Beside> {
  constructor(
    readonly data: Data,
    readonly beside: Beside,
  ) {}
}

/** A handler without data returns nothing; the reply then contains `null`. */
type Data<M extends MethodName> = [DataOf<M>] extends [null] ? void : DataOf<M>
type Result<M extends MethodName> = unknown extends BesideOf<M> ? Data<M> : Reply<DataOf<M>, BesideOf<M>>

/**
 * Handlers must check the fields that they use, because a client can send other types. They should check everything
 * before they change anything, so that a refusal changes nothing.
 */
export type Handlers = {
  // With `MethodName` instead of `keyof Methods`, editors would not find the handler of a method.
  [M in keyof Methods]?: (fields: RequestOf<M>, call: Call) => Result<M> | Promise<Result<M>>
}

/** Refuses a request. The message is written for users. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly data: unknown = null,
    /** Further fields of the reply, such as the number of an order that already exists. */
    readonly beside: object = {},
  ) {
    super(message)
  }
}

export function refuse(message: string, data?: unknown, beside?: object): never {
  throw new Refusal(message, data, beside)
}

export function refuseExpiredLogin(): never {
  throw new Refusal('登录已过期', LOGIN_EXPIRED)
}
