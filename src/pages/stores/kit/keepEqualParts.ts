type Parts = Record<string, unknown>

/**
 * The next value, with every part that is equal to the last value's taken from there. So one changed device among
 * sixty leaves the other fifty-nine the same objects, and only its tile is drawn again. `next` is fresh from JSON.
 */
export function keepEqualParts(last: unknown, next: unknown): unknown {
  if (Object.is(last, next)) return last
  if (!isParts(last) || !isParts(next) || Array.isArray(last) !== Array.isArray(next)) return next
  const keys = Object.keys(next)
  let isEqual = keys.length === Object.keys(last).length
  for (const key of keys) {
    const kept = keepEqualParts(last[key], next[key])
    if (kept === last[key] && Object.hasOwn(last, key)) next[key] = kept
    else isEqual = false
  }
  return isEqual ? last : next
}

const isParts = (value: unknown): value is Parts => typeof value === 'object' && value !== null
