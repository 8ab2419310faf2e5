import { isEqual } from 'lodash-es'

/**
 * The properties that all records have. Where their values differ, `strict` leaves the property without a value;
 * otherwise the first record's value stands.
 */
export function getIntersect<Properties extends object>(records: Properties[], strict = true): Partial<Properties> {
  const [first, ...others] = records
  if (!first) throw new Error('invalid src arr length')
  const shared: Record<string, unknown> = {}
  for (const [key, value] of Object.entries(first)) {
    if (!others.every((record) => Object.hasOwn(record, key))) continue
    const isSame = !strict || others.every((record) => isEqual((record as Record<string, unknown>)[key], value))
    shared[key] = isSame ? value : undefined
  }
  return shared as Partial<Properties>
}
