export const ParamsCloner = {
  /**
   * A copy for another window, through JSON. Functions and texts pass as they are, and so does what JSON can't hold
   * as a whole, such as a record that refers to itself.
   */
  clone<T>(value: T): T {
    if (!value || typeof value === 'string' || typeof value === 'function') return value
    try {
      return JSON.parse(JSON.stringify(value))
    } catch {
      return value
    }
  },
}
