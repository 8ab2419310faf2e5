import type { PersistCache } from '../types'

/** Keeps texts in the local storage, which all windows of the app share. */
export class LocalCacheStorage implements PersistCache {
  async waitCanUse() {}

  async getItem(key: string) {
    return localStorage.getItem(key)
  }

  async setItem(key: string, text: string) {
    localStorage.setItem(key, text)
  }

  async removeItem(key: string) {
    localStorage.removeItem(key)
  }

  async clear() {
    localStorage.clear()
  }
}
