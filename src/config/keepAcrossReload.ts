import { onBeforeUnmount, type ComponentPublicInstance } from 'vue'
import { windowStorage } from '@/kit/storage'
import { topPage } from '@/kit/stack'
import { ownerId } from './session'

const KEY = 'typed'

type Component = Pick<ComponentPublicInstance, '$' | '$watch'>

/**
 * Saves what the user enters in these fields, until the page or component closes: a phone that is short of memory
 * discards windows, and reloads them when the user returns. Call it when the fields have their initial values. Never
 * pass secrets: passwords, codes, card or identity numbers.
 */
export function keepAcrossReload<Self extends Component>(self: Self, ...fields: (keyof Self)[]) {
  const page = topPage()!
  const fieldsKey = JSON.stringify([ownerId(), page.route, page.query, fields])
  const readSaved = () => (windowStorage.read(KEY) ?? {}) as Record<string, Partial<Self> | undefined>
  const saveFields = (entered?: object) => windowStorage.write(KEY, { ...readSaved(), [fieldsKey]: entered })
  const clearFields = () => saveFields()
  if (page.isRestored) Object.assign(self, readSaved()[fieldsKey])
  else clearFields()
  self.$watch(() => Object.fromEntries(fields.map((field) => [field, self[field]])), saveFields, {
    deep: true,
  })
  onBeforeUnmount(clearFields, self.$)
}
