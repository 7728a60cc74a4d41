/** One browser can be several phones: with `?as=mei` in the address it is another one, with a login of its own. */
const phone = new URLSearchParams(globalThis.location?.search).get('as')

function attempt<Result>(act: () => Result) {
  try {
    return act()
  } catch {
    return undefined
  }
}

/**
 * Wraps a storage of the browser. A value that cannot be saved, because the storage is full or blocked, is available
 * until the app is closed.
 */
function keeping(store: () => Storage) {
  const refused = new Map<string, string>()
  const remove = (name: string) => {
    refused.delete(name)
    attempt(() => store().removeItem(name))
  }
  return {
    remove,
    read: (name: string) => refused.get(name) ?? attempt(() => store().getItem(name)) ?? null,
    /** Returns false if the value will be lost at the next start. */
    write(name: string, text: string) {
      refused.delete(name)
      const isKept = attempt(() => (store().setItem(name, text), true)) ?? false
      if (isKept) return true
      // The next start must not find an older value.
      remove(name)
      refused.set(name, text)
      return false
    },
    names: () => [...refused.keys(), ...(attempt(() => Object.keys(store())) ?? [])],
  }
}

const lasting = keeping(() => localStorage)
const inWindow = keeping(() => sessionStorage)

/** Prefix of the keys in the phone's storage. Values are saved as JSON, so that they keep their type. */
export const PREFIX = phone ? `phone.${phone}.` : 'app.'

export function readKey(key: string): unknown {
  const text = lasting.read(PREFIX + key)
  return text === null ? undefined : JSON.parse(text)
}

/** Returns false if the phone could not save the value: it is lost at the next start. */
export function writeKey(key: string, value: unknown) {
  return lasting.write(PREFIX + key, JSON.stringify(value ?? ''))
}

export function removeKey(key: string) {
  lasting.remove(PREFIX + key)
}

export function storedKeys() {
  return lasting
    .names()
    .filter((name) => name.startsWith(PREFIX))
    .map((name) => name.slice(PREFIX.length))
}

/** Storage for this window alone. It survives a reload, unless `write` returned false. */
export const windowStorage = {
  read: (key: string): unknown => JSON.parse(inWindow.read(PREFIX + key) ?? 'null'),
  write: (key: string, value: unknown) => inWindow.write(PREFIX + key, JSON.stringify(value)),
  remove: (key: string) => inWindow.remove(PREFIX + key),
}

/** Reads a value that belongs to the phone and stays when the app's data are cleared. The first call creates it. */
export function deviceValue(key: string, make: () => string) {
  const name = ['device', phone, key].filter(Boolean).join('.')
  const known = lasting.read(name)
  if (known) return known
  const made = make()
  lasting.write(name, made)
  return made
}
