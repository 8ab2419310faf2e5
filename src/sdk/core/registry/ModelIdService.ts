/*
 * Maps the ids of stored data to model ids, within their slide.
 */
import { injectable } from '../../kernel/di/container'
import type { IModelIdService, StoredId } from '../../kernel/ids/IModelIdService'

@injectable()
export class ModelIdService implements IModelIdService {
  /** Keyed by slide id and data id, one after the other. */
  private idMap = new Map<string, string>()

  get({ dataId, slideId = '' }: StoredId) {
    // Data `a` on slide `s` is found under `sa`; without a slide id the key is just `a`, another
    // entry.
    return dataId ? this.idMap.get(slideId + dataId) : undefined
  }

  set({ dataId = '', slideId = '' }: StoredId, modelId: string) {
    const key = slideId + dataId
    if (key) this.idMap.set(key, modelId)
  }

  clear() {
    this.idMap.clear()
  }
}
