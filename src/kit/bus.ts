type Listener<T> = (payload: T) => void

/** `on` returns a function that removes the listener. */
export function createBus<Events extends object>() {
  const listeners = new Map<keyof Events, Set<Listener<never>>>()

  function off<E extends keyof Events>(event: E, listener: Listener<Events[E]>) {
    listeners.get(event)?.delete(listener)
  }

  return {
    on<E extends keyof Events>(event: E, listener: Listener<Events[E]>) {
      if (!listeners.has(event)) listeners.set(event, new Set())
      listeners.get(event)!.add(listener)
      return () => off(event, listener)
    },
    off,
    emit<E extends keyof Events>(event: E, payload: Events[E]) {
      for (const listener of [...(listeners.get(event) ?? [])] as Listener<Events[E]>[]) {
        // An error in one listener must not keep the event from the others.
        try {
          listener(payload)
        } catch (error) {
          console.error(error)
        }
      }
    },
  }
}
