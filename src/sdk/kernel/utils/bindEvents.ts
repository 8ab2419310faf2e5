/**
 * Adds and removes listeners in bulk. `bindEvents` takes a handler for each event name and returns
 * its own undo, while `addEvent` and `removeEvent` share one handler among several names and leave
 * the pairing to the caller.
 */
type Handler = (event: never) => void
type Options = boolean | AddEventListenerOptions

/** Adds all listeners of the map. Returns a function that removes them again. */
export function bindEvents(
  target: EventTarget,
  events: Record<string, { handler: Handler; options?: Options }>,
): () => void {
  const entries = Object.entries(events)
  for (const [name, { handler, options }] of entries) target.addEventListener(name, handler as EventListener, options)
  return () => {
    for (const [name, { handler, options }] of entries)
      target.removeEventListener(name, handler as EventListener, options)
  }
}

export function addEvent(
  target: EventTarget | null | undefined,
  handler: Handler,
  names: string[],
  options: Options = false,
) {
  for (const name of names) target?.addEventListener(name, handler as EventListener, options)
}

export function removeEvent(
  target: EventTarget | null | undefined,
  handler: Handler,
  names: string[],
  options: Options = false,
) {
  // The browser finds a listener by name, handler and capture flag, so these must match what
  // `addEvent` was given.
  for (const name of names) target?.removeEventListener(name, handler as EventListener, options)
}
