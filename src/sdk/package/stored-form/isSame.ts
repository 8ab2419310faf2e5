import { isKeyedNode } from '../../save-info/unknownFields'

/**
 * Whether both are written alike: a number as its text, nothing and an empty list as an empty element. `exceptIds` for
 * what was made anew for each of them.
 */
export function isSame(first: unknown, second: unknown, exceptIds = false): boolean {
  if (first === second) return true
  if (first === undefined || second === undefined) return false
  if (Array.isArray(first) && Array.isArray(second))
    return first.length === second.length && first.every((item, index) => isSame(item, second[index], exceptIds))
  if (isKeyedNode(first) && isKeyedNode(second)) {
    for (const name in first)
      if (!isSame(first[name], second[name], exceptIds) && !(exceptIds && name === 'Id')) return false
    for (const name in second) if (first[name] === undefined && second[name] !== undefined) return false
    return true
  }
  return textOf(first) === textOf(second)
}

/** Nothing for what holds elements. */
function textOf(value: unknown): string | undefined {
  if (value === null) return ''
  if (typeof value !== 'object') return String(value)
  return Object.keys(value).length === 0 ? '' : undefined
}
