import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { prepareMediaInsert, type MediaRequest } from '../../kernel/media/prepareMediaInsert'
import { ComponentExtApi, type CreateOptions } from '../../model/ComponentExtApi'
import type { PictureController } from './PictureController'
import { pictureCreator } from './pictureCreator'

interface CreatePicturesOptions extends CreateOptions {
  elements?: MediaRequest[]
}

/** What hosts can do with pictures. */
export class PictureExtApi extends ComponentExtApi<PictureController> {
  private isCancelled = false

  /** Adds the pictures to the current slide. Nothing is added when one of them fails. */
  async create({ elements = [], doWithRecordAction = true, errorCallback }: CreatePicturesOptions = {}) {
    this.isCancelled = false
    let ids: string[] = []
    try {
      const records: SaveRecord[] = []
      for (const description of await prepareMediaInsert({ elements })) records.push(await pictureCreator(description))
      if (this.isCancelled) return []
      this.doWithRecordActionProxy(doWithRecordAction, () => {
        ids = this.slideService.addElements(records)
      })
    } catch (error) {
      if (typeof errorCallback === 'function') errorCallback(error)
    }
    return ids
  }

  /** A `create` that is still under way adds nothing. */
  cancelCreate() {
    this.isCancelled = true
  }
}
