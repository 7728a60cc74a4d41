import type { App } from 'vue'
import KxIcon from '@/components/ui/kx-icon'
import { kxModel } from '@/components/kx-model/service'
import { api } from '@/config/api'
import { common } from '@/config/common'
import { db } from '@/config/db'
import { events } from '@/config/events'
import { host } from '@/config/host'
import { globalData, session, shared } from '@/config/shared'
import { tools } from '@/config/tools'

type PartOf<Type> = Type extends abstract new (...args: never) => infer Instance ? Instance : Type

/** The element or component that `ref="name"` marks, for example `this.$ref<typeof Sheet>('sheet')`. */
function $ref<Type>(this: { $refs: object }, name: string) {
  return ((this.$refs as Record<string, unknown>)[name] ?? undefined) as PartOf<Type> | undefined
}

/** Services and values that every component can read from `this`. */
const services = {
  $ref,
  $api: api,
  $common: common,
  $db: db,
  $tools: tools,
  $events: events,
  $globalData: globalData,
  $kxModel: kxModel,
  ...host,
  session,
}

const sharedNames = [
  '$user_setting',
  '$commission_open',
  '$barInfo',
  '$redPoint',
  '$global',
  'payloadJump',
  'shareData',
] as const

type Services = typeof services
type Shared = Readonly<Pick<typeof shared, (typeof sharedNames)[number]>>

declare module 'vue' {
  interface ComponentCustomProperties extends Services, Shared {
    /** Whether the page was alone on the stack when it loaded. Set only on the page itself, not on its components. */
    isIndexPage: boolean
  }
  interface GlobalComponents {
    KxIcon: typeof KxIcon
  }
}

export function installGlobals(app: App) {
  const properties = app.config.globalProperties
  Object.assign(properties, services, { isIndexPage: false })
  for (const name of sharedNames) Object.defineProperty(properties, name, { get: () => shared[name] })
  app.component('KxIcon', KxIcon)
}
