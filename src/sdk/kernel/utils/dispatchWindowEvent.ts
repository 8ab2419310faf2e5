/**
 * Listeners run before this returns and find the value in `event.detail`.
 */
export function dispatchWindowEvent(name: string, detail: unknown) {
  window.dispatchEvent(new CustomEvent(name, { detail }))
}
