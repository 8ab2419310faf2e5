import { omitBy } from 'lodash-es'
import type { ThumbnailRecord } from '../../kernel/ids/IThumbnailsService'

/** The pictures of each slide, by the slide's model id. All of a slide's pictures show the same version of it. */
export class ThumbnailCache {
  private records = new Map<string, ThumbnailRecord>()

  get(slideId: string): ThumbnailRecord | undefined {
    return this.records.get(slideId)
  }

  /** A picture of another version drops the older ones. */
  update(slideId: string, change: ThumbnailRecord) {
    const record = this.records.get(slideId)
    const pictures = omitBy(change, (value) => value === undefined)
    const isSameVersion = record && record.actionId === change.actionId
    this.records.set(slideId, isSameVersion ? { ...record, ...pictures } : pictures)
  }

  clear() {
    this.records.clear()
  }

  isEmpty(): boolean {
    return this.records.size === 0
  }
}
