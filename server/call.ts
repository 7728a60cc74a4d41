import type { BesideOf, DataOf, MethodName, RequestOf } from '../src/contract'
import { LOGIN_EXPIRED } from '../src/contract/codes'
import type { User } from './store'

/** One call of a server method: who asks, and when. */
export interface Call {
  token: string
  /** The signed-in user, or null for a guest. */
  user: User | null
  /** The signed-in user; a guest is sent to the login page. */
  requireUser(): User
  /** Unix seconds. */
  now: number
  /** Address under which the app reached the server, for links in replies. */
  origin: string
  deviceId: string
  /** The address that the request came from. */
  sender: string
}

/** What stands beside `data` in a reply. */
export class Reply<Data, Beside> {
  constructor(
    readonly data: Data,
    readonly beside: Beside,
  ) {}
}

type Result<M extends MethodName> = unknown extends BesideOf<M> ? DataOf<M> : Reply<DataOf<M>, BesideOf<M>>

/**
 * Fields come from outside: a handler checks what it relies on, whatever the type says. It checks everything first and
 * writes afterwards, so that a refusal changes nothing.
 */
export type Handlers = {
  [M in MethodName]?: (fields: RequestOf<M>, call: Call) => Result<M> | Promise<Result<M>>
}

/** A refusal whose text the user reads. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly data: unknown = null,
    /** What stands beside `data`, for a page that knows a way on. */
    readonly beside: object = {},
  ) {
    super(message)
  }
}

export function refuse(message: string, data?: unknown, beside?: object): never {
  throw new Refusal(message, data, beside)
}

export function loginExpired(): never {
  throw new Refusal('登录已过期', LOGIN_EXPIRED)
}
