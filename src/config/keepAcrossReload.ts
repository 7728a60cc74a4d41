import { onBeforeUnmount, type ComponentPublicInstance } from 'vue'
import { windowStorage } from '@/kit/storage'
import { topPage } from '@/kit/stack'
import { ownerId } from './session'

const KEY = 'typed'

type Component = Pick<ComponentPublicInstance, '$' | '$watch'>

/**
 * Keeps what a user has entered into these fields of a page, or of a part of it, until that closes: a phone that needs room
 * throws tabs away, and loads them anew when somebody returns. Call it once the fields have what they begin with. What is
 * secret has no place here: no password, no code, no number of a card or an identity.
 */
export function keepAcrossReload<Self extends Component>(self: Self, ...fields: (keyof Self)[]) {
  const page = topPage()!
  const name = JSON.stringify([ownerId(), page.route, page.query, fields])
  const kept = () => (windowStorage.read(KEY) ?? {}) as Record<string, Partial<Self> | undefined>
  const keep = (entered?: object) => windowStorage.write(KEY, { ...kept(), [name]: entered })
  const forget = () => keep()
  if (page.isRestored) Object.assign(self, kept()[name])
  else forget()
  self.$watch(() => Object.fromEntries(fields.map((field) => [field, self[field]])), keep, { deep: true })
  onBeforeUnmount(forget, self.$)
}
