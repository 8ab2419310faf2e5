import { isSame } from '../../src/sdk/package/stored-form/isSame'

/** Where two nodes of a file differ, and how. */
export function differences(before: unknown, after: unknown, path = ''): string[] {
  if (isSame(before, after)) return []
  if (typeof before !== 'object' || typeof after !== 'object' || !before || !after)
    return [`${path}: ${JSON.stringify(before)} → ${JSON.stringify(after)}`.slice(0, 300)]
  const [first, second] = [before, after] as Record<string, unknown>[]
  const names = new Set([...Object.keys(first), ...Object.keys(second)])
  return [...names].flatMap((name) => differences(first[name], second[name], `${path}.${name}`))
}
