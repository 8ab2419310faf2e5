import { unwrap } from 'idb'
import type { PersistCache } from '../types'
import { crossStoreDb, STORAGE_NAME } from './crossStoreDb'

/** Keeps texts in the indexed database of the stores. */
export class IndexedDbCacheStorage implements PersistCache {
  async waitCanUse() {
    await crossStoreDb.getIndexDB()
  }

  async getItem(key: string) {
    const db = await crossStoreDb.getIndexDB()
    return db.get(STORAGE_NAME, key).catch(failAs('Failed to get item'))
  }

  async setItem(key: string, text: string) {
    await this.write((store) => store.put(text, key)).catch(failAs('Failed to set item'))
  }

  async removeItem(key: string) {
    await this.write((store) => store.delete(key))
  }

  async clear() {
    await this.write((store) => store.clear())
  }

  /** Commits at once, so that a write started while the page closes still reaches the disk. */
  private async write(change: (store: IDBObjectStore) => IDBRequest) {
    const db = await crossStoreDb.getIndexDB()
    const transaction = db.transaction(STORAGE_NAME, 'readwrite')
    change(unwrap(transaction.objectStore(STORAGE_NAME)))
    transaction.commit()
    await transaction.done
  }
}

const failAs = (message: string) => (cause: unknown) => {
  throw new Error(message, { cause })
}
