import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { injectable } from '../../kernel/di/container'
import type { IInitDataService } from '../../kernel/ids/IInitDataService'
import { ModelIdUtil } from './ModelIdUtil'

const WAIT_MS = 500

type Callback = (data: SaveRecord) => void

@injectable()
export class InitDataService implements IInitDataService {
  private dataPool = new Map<string, SaveRecord>()
  private callbacks = new Map<string, Set<Callback>>()
  /** What brings the real data, by id. */
  private standIns = new Map<string, () => Promise<void>>()

  set(id: string, data: SaveRecord) {
    // The mark goes first, so a callback that asks `isStandIn` already gets false.
    this.standIns.delete(id)
    this.dataPool.set(id, data)
    for (const callback of this.callbacks.get(id) ?? []) callback(data)
  }

  get(id: string) {
    return this.dataPool.get(id)
  }

  setStandIn(id: string, data: SaveRecord, read: () => Promise<void>) {
    this.dataPool.set(id, data)
    this.standIns.set(id, read)
  }

  isStandIn(id: string) {
    return this.standIns.has(id)
  }

  async readStandIn(id: string) {
    await this.standIns.get(id)?.()
  }

  /**
   * Returns at once for real or unknown ids, else waits without a time limit for the next `set`.
   */
  async whenReal(id: string) {
    if (this.isStandIn(id)) await new Promise((resolve) => this.onDataUpdate(id, resolve))
  }

  clear() {
    this.standIns.clear()
    const stageId = ModelIdUtil.getStageId()
    const stage = this.dataPool.get(stageId)
    this.dataPool.clear()
    this.callbacks.clear()
    if (stage) this.dataPool.set(stageId, stage)
  }

  onDataUpdate(id: string, callback: Callback) {
    // Wrapped, because the same callback may be given twice.
    this.listen(id, (data) => callback(data))
  }

  getAsync(id: string): Promise<SaveRecord> {
    const data = this.get(id)
    if (data) return Promise.resolve(data)
    return new Promise((resolve, reject) => {
      const stopListening = this.listen(id, (found) => {
        // `timer` is declared further down, which works because `listen` just stores the callback
        // and a later `set` runs it.
        clearTimeout(timer)
        stopListening()
        resolve(found)
      })
      const timer = setTimeout(() => {
        stopListening()
        // Callers compare the text.
        // oxlint-disable-next-line eslint/prefer-promise-reject-errors
        reject('[initDataService] timeout, get async fail')
      }, WAIT_MS)
    })
  }

  private listen(id: string, callback: Callback): () => void {
    const callbacks = this.callbacks.get(id) ?? new Set()
    // `add` returns the set itself, so a new set and a known one are stored by the same line.
    this.callbacks.set(id, callbacks.add(callback))
    return () => callbacks.delete(callback)
  }
}
