/** With `?as=mei` in its address, a window is another phone, with a login of its own. */
const phoneName = new URLSearchParams(globalThis.location?.search).get('as')

function attempt<Result>(act: () => Result) {
  try {
    return act()
  } catch {
    return undefined
  }
}

/**
 * Wraps a storage of the browser. A value that cannot be saved, because the storage is full or blocked, is available
 * until the app is closed or reloaded.
 */
function createStorage(store: () => Storage) {
  const unsaved = new Map<string, string>()
  const remove = (name: string) => {
    unsaved.delete(name)
    attempt(() => store().removeItem(name))
  }
  return {
    remove,
    read: (name: string) => unsaved.get(name) ?? attempt(() => store().getItem(name)) ?? null,
    /** Returns false if the browser could not save the value. */
    write(name: string, text: string) {
      unsaved.delete(name)
      const isSaved = attempt(() => (store().setItem(name, text), true)) ?? false
      if (isSaved) return true
      // The next start must not find an older value.
      remove(name)
      unsaved.set(name, text)
      return false
    },
    names: () => [...unsaved.keys(), ...(attempt(() => Object.keys(store())) ?? [])],
  }
}

const persistentStorage = createStorage(() => localStorage)
const sessionValues = createStorage(() => sessionStorage)

/** Prefix of the keys whose values are saved as JSON. */
export const PREFIX = phoneName ? `phone.${phoneName}.` : 'app.'

export function readKey(key: string): unknown {
  const text = persistentStorage.read(PREFIX + key)
  return text === null ? undefined : JSON.parse(text)
}

/** Returns false if the phone could not save the value: it is lost at the next start. */
export function writeKey(key: string, value: unknown) {
  return persistentStorage.write(PREFIX + key, JSON.stringify(value ?? ''))
}

export function removeKey(key: string) {
  persistentStorage.remove(PREFIX + key)
}

export function storedKeys() {
  return persistentStorage
    .names()
    .filter((name) => name.startsWith(PREFIX))
    .map((name) => name.slice(PREFIX.length))
}

/** Storage for this window alone. It survives a reload, unless `write` returned false. */
export const windowStorage = {
  read: (key: string): unknown => JSON.parse(sessionValues.read(PREFIX + key) ?? 'null'),
  write: (key: string, value: unknown) => sessionValues.write(PREFIX + key, JSON.stringify(value)),
  remove: (key: string) => sessionValues.remove(PREFIX + key),
}

/** Reads a value that is not one of the `storedKeys`, so it stays when these are removed. The first call creates it. */
export function deviceValue(key: string, make: () => string) {
  const name = ['device', phoneName, key].filter(Boolean).join('.')
  const known = persistentStorage.read(name)
  if (known) return known
  const made = make()
  persistentStorage.write(name, made)
  return made
}
