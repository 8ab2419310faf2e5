/**
 * Holds values in memory by key, with no limit or expiry: an entry stays until it is overwritten
 * or cleared.
 */
export class Cache<Value = unknown> {
  private cacheData = new Map<string, Value>()

  update(key: string, value: Value) {
    this.cacheData.set(key, value)
  }

  get(key: string) {
    return this.cacheData.get(key)
  }

  /** Everything, when no key is given. */
  clear(key?: string) {
    // An empty key counts as none and clears everything.
    if (key) this.cacheData.delete(key)
    else this.cacheData.clear()
  }
}
