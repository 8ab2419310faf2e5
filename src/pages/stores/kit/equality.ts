/** NaN equals NaN; +0 and -0 differ. */
export const sameValue: (a: unknown, b: unknown) => boolean = Object.is

/** Equal members one level down. Values may come from another window, so their kind is told by its name. */
export function shallowEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || a === null || typeof b !== 'object' || b === null) return false
  if (isKind<Map<unknown, unknown>>('Map', a) && isKind<Map<unknown, unknown>>('Map', b)) {
    return a.size === b.size && [...a].every(([key, value]) => b.has(key) && Object.is(value, b.get(key)))
  }
  if (isKind<Set<unknown>>('Set', a) && isKind<Set<unknown>>('Set', b)) {
    return a.size === b.size && [...a].every((member) => b.has(member))
  }
  const keys = Object.keys(a)
  return (
    keys.length === Object.keys(b).length &&
    keys.every((key) => Object.hasOwn(b, key) && Object.is(a[key as keyof typeof a], b[key as keyof typeof b]))
  )
}

const isKind = <Kind>(name: string, value: unknown): value is Kind =>
  Object.prototype.toString.call(value) === `[object ${name}]`
