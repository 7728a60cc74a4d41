/** One browser can be several phones: `?as=mei` in the address is another one, with a login of its own. */
const phone = new URLSearchParams(globalThis.location?.search).get('as')

function attempt<Result>(act: () => Result) {
  try {
    return act()
  } catch {
    return undefined
  }
}

/** A store of the browser. What that refuses, because it is full or switched off, is there until the app is left. */
function keeping(store: () => Storage) {
  const refused = new Map<string, string>()
  const remove = (name: string) => {
    refused.delete(name)
    attempt(() => store().removeItem(name))
  }
  return {
    remove,
    read: (name: string) => refused.get(name) ?? attempt(() => store().getItem(name)) ?? null,
    /** False: the next start won't find it. */
    write(name: string, text: string) {
      refused.delete(name)
      const isKept = attempt(() => (store().setItem(name, text), true)) ?? false
      if (isKept) return true
      // The next start must not find an older value in its place.
      remove(name)
      refused.set(name, text)
      return false
    },
    names: () => [...refused.keys(), ...(attempt(() => Object.keys(store())) ?? [])],
  }
}

const lasting = keeping(() => localStorage)
const inWindow = keeping(() => sessionStorage)

/** The phone's persistent key-value store. Values keep their type; what is read is always a fresh copy. */
export const PREFIX = phone ? `phone.${phone}.` : 'app.'

export function readKey(key: string): unknown {
  const text = lasting.read(PREFIX + key)
  return text === null ? undefined : JSON.parse(text)
}

/** False: the phone has no room for it, and it is gone with the next start. */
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

/** A copy for this window alone, which another one cannot change. It survives a reload, unless `write` gives false. */
export const windowStorage = {
  read: (key: string): unknown => JSON.parse(inWindow.read(PREFIX + key) ?? 'null'),
  write: (key: string, value: unknown) => inWindow.write(PREFIX + key, JSON.stringify(value)),
  remove: (key: string) => inWindow.remove(PREFIX + key),
}

/** What belongs to the device and not to the app: it survives when the app's data is cleared. */
export function deviceValue(key: string, make: () => string) {
  const name = ['device', phone, key].filter(Boolean).join('.')
  const known = lasting.read(name)
  if (known) return known
  const made = make()
  lasting.write(name, made)
  return made
}
