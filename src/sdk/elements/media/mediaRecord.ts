import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { DataOperator } from '../../kernel/ids/ComponentDescriptor'
import { isBlobUrl } from '../../kernel/utils/addresses'
import type { ElementBehavior } from '../../model/elementEffects'
import { uriAdapter } from '../../model/uriAdapter'
import type { Link } from '../../save-info/links/links'

/** What a new video or sound is made of, beside the fields that all elements have. */
export interface MediaFields extends SaveRecord {
  source: string | Link
  hash?: string
  /** The bytes behind a blob address, when the caller has them. */
  file?: File | Blob
  name?: string
  size?: number
  /** With its dot. */
  extension?: string
}

export async function mediaSource({ source, hash = '', file, size, extension }: MediaFields): Promise<Link> {
  if (typeof source !== 'string') return source
  if (isBlobUrl(source)) return uriAdapter.getBlobSaveInfoFromUrl(source, file, hash)
  return { _type: 'HttpUri', hash, url: source, miniUrl: '', _extraInfo: { size, extension } }
}

/** New media wait for a click and end with their slide. */
export const plainBehavior = (): ElementBehavior => ({
  _type: 'ElementBehavior',
  isLoopPlay: false,
  isAutoPlay: false,
  isCrossSlidePlay: false,
  stopPlayPageNumber: 0,
})

export const MediaDataOperator: DataOperator = {
  /** The courseware or page that the element was copied in may be another one. */
  async transformCopyData(record) {
    if (record.source) record.source = await uriAdapter.tryToTransform(record.source)
    return record
  },
}
