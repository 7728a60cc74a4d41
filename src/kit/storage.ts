/** One browser can be several phones: `?as=mei` in the address is another one, with a login of its own. */
const phone = new URLSearchParams(globalThis.location?.search).get('as')

/** The phone's persistent key-value store. Values keep their type; what is read is always a fresh copy. */
const PREFIX = phone ? `phone.${phone}.` : 'app.'

export function readKey(key: string): unknown {
  const text = localStorage.getItem(PREFIX + key)
  return text === null ? undefined : JSON.parse(text)
}

export function writeKey(key: string, value: unknown) {
  localStorage.setItem(PREFIX + key, JSON.stringify(value ?? ''))
}

export function removeKey(key: string) {
  localStorage.removeItem(PREFIX + key)
}

export function storedKeys() {
  return Object.keys(localStorage)
    .filter((key) => key.startsWith(PREFIX))
    .map((key) => key.slice(PREFIX.length))
}

/** A copy for this window alone, which another one cannot change. It survives a reload. */
export const ofWindow = {
  read(key: string): unknown {
    return JSON.parse(sessionStorage.getItem(PREFIX + key) ?? 'null')
  },
  write(key: string, value: unknown) {
    sessionStorage.setItem(PREFIX + key, JSON.stringify(value))
  },
  remove(key: string) {
    sessionStorage.removeItem(PREFIX + key)
  },
}

/** What belongs to the device and not to the app: it survives when the app's data is cleared. */
export function deviceValue(key: string, make: () => string) {
  const name = ['device', phone, key].filter(Boolean).join('.')
  try {
    const known = localStorage.getItem(name)
    if (known) return known
    const made = make()
    localStorage.setItem(name, made)
    return made
  } catch {
    return make()
  }
}
