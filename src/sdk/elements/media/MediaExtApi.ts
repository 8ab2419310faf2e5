import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { prepareMediaInsert, type MediaRequest } from '../../kernel/media/prepareMediaInsert'
import { ComponentExtApi, type CreateOptions } from '../../model/ComponentExtApi'
import type { CtrlMedia } from './CtrlMedia'

/** Lets hosts insert any number of files at once, and change their mind while these are being fetched. */
export class MediaExtApi extends ComponentExtApi<CtrlMedia> {
  private running?: AbortController

  /** Gives the ids of the new elements. A failure goes to `errorCallback`, and then none is added. */
  async create({ doWithRecordAction = true, errorCallback, ...options }: CreateOptions = {}): Promise<string[]> {
    const { signal } = (this.running = new AbortController())
    let ids: string[] = []
    try {
      const { creator } = this.componentService.getComponentSync(this.componentName)!
      const records: SaveRecord[] = []
      for (const fields of await prepareMediaInsert(options as { elements: MediaRequest[] }))
        records.push(await creator!(fields))
      if (signal.aborted) return ids
      this.doWithRecordActionProxy(doWithRecordAction, () => {
        ids = this.slideService.addElements(records)
      })
    } catch (error) {
      if (typeof errorCallback === 'function') errorCallback(error)
    }
    return ids
  }

  cancelCreate() {
    this.running?.abort()
  }
}
