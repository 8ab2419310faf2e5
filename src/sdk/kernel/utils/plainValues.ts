import { current, isDraft } from 'immer'

/** Takes a value out of the record that is being changed. */
export function origin<T>(value: T): T {
  return isDraft(value) ? (current(value as never) as T) : value
}

export function mapToObject<Value>(map: Map<string, Value>): Record<string, Value> {
  return Object.fromEntries(map)
}
