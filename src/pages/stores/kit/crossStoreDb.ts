import { openDB, type IDBPDatabase } from 'idb'

export const STORAGE_NAME = 'local-cache-storage'

let connection: Promise<IDBPDatabase> | undefined

/** One connection serves the whole page. After a failure, or when the browser ended it, the next call opens another. */
function getIndexDB(): Promise<IDBPDatabase> {
  connection ??= openDB('CROSS-STORE-db', undefined, {
    upgrade(db) {
      if (!db.objectStoreNames.contains(STORAGE_NAME)) db.createObjectStore(STORAGE_NAME)
    },
    terminated() {
      connection = undefined
    },
  }).catch((cause: unknown) => {
    connection = undefined
    throw new Error('Failed to open database', { cause })
  })
  return connection
}

export const crossStoreDb = { getIndexDB }
