import localforage from 'localforage'
import { injectable, orvuDepsContainer } from '../di/container'
import type { IDbManager } from '../ids/IDbManager'
import { ILogService } from '../ids/ILogService'

@injectable()
export class DbManager implements IDbManager {
  private stores = new Map<string, LocalForage>()
  /** Writes happen one after another, so that the last one of a key stays. */
  private lastWrite: Promise<unknown> = Promise.resolve()
  /** Raised to drop the writes that still wait. */
  private generation = 0

  async set(store: string, key: string, value: unknown) {
    if (!store || !key || !value) return false
    return this.write(`${store}-${key}`, () => this.storeOf(store).setItem(key, value))
  }

  async get<T>(store: string, key: string): Promise<T | null | undefined> {
    return store && key ? this.storeOf(store).getItem<T>(key) : undefined
  }

  async remove(store: string, key: string) {
    if (!store || !key) return false
    return this.write(`${store}-${key}`, () => this.storeOf(store).removeItem(key))
  }

  destroy() {
    this.generation++
  }

  private write(what: string, job: () => Promise<unknown>) {
    const { generation } = this
    const written = this.lastWrite.then(async () => {
      if (generation !== this.generation) return false
      try {
        await job()
        return true
      } catch (error) {
        orvuDepsContainer.get(ILogService).error(`${what} was not kept on this machine.`, error)
        return false
      }
    })
    this.lastWrite = written
    return written
  }

  private storeOf(name: string): LocalForage {
    let store = this.stores.get(name)
    if (!store) {
      const driver = [localforage.INDEXEDDB, localforage.WEBSQL, localforage.LOCALSTORAGE]
      this.stores.set(name, (store = localforage.createInstance({ name, driver })))
    }
    return store
  }
}
