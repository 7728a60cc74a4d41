import { onBeforeUnmount, type ComponentPublicInstance } from 'vue'
import { windowStorage } from '@/kit/storage'
import { topPage } from '@/kit/stack'
import { ownerId } from './session'

const KEY = 'typed'

interface Saved {
  /** Null if no user was known yet. One may have signed in since. */
  userId: number | null
  values: unknown[]
}

type Component = Pick<ComponentPublicInstance, '$' | '$watch'>

/**
 * Saves these fields until the page or component closes: a phone that is short of memory discards windows, and reloads
 * them when the user returns. Call it when the fields have their initial values, before a result of `pendingResult`
 * changes them. Never pass secrets: passwords, codes, card or identity numbers.
 */
export function keepAcrossReload<Self extends Component>(self: Self, ...fields: (keyof Self)[]) {
  const page = topPage()!
  const fieldsKey = JSON.stringify([page.route, page.query, fields])
  const readSaved = () => (windowStorage.read(KEY) ?? {}) as Record<string, Saved | undefined>
  const save = (saved?: Saved) => windowStorage.write(KEY, { ...readSaved(), [fieldsKey]: saved })
  // An object with `kept` saves only that, and finds the current data again from it.
  const places = fields.map(
    (field) =>
      ('kept' in Object(self[field]) ? [self[field], 'kept'] : [self, field]) as [
        Record<string, unknown>,
        string,
      ],
  )
  const saved = page.isRestored && readSaved()[fieldsKey]
  if (saved && (!saved.userId || saved.userId === ownerId()))
    places.forEach(([object, name], index) => (object[name] = saved.values[index] ?? object[name]))
  self.$watch(
    () => places.map(([object, name]) => object[name]),
    (values) => save({ userId: ownerId(), values }),
    { deep: true, immediate: true },
  )
  onBeforeUnmount(() => save(), self.$)
}
