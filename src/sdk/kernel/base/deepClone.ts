/** A copy by way of JSON: functions and empty members are left out. Nothing for what JSON can't hold, such as a cycle. */
export function deepClone<T>(value: T): T | undefined {
  try {
    return JSON.parse(JSON.stringify(value)) as T
  } catch {
    return undefined
  }
}
