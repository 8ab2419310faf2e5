import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { DataOperator } from '../../kernel/ids/ComponentDescriptor'
import { uriAdapter } from '../../model/uriAdapter'
import type { Pronunciation } from './wordContent'
import { wordCardLogger } from './wordCardLogger'

/** For an element that was copied in another courseware, or before the page was opened anew. */
export const WordDataOperator: DataOperator = {
  async transformCopyData(record) {
    const synonym = await Promise.all((record.synonym ?? []).map(withRecording))
    return { ...(await withRecording(record)), synonym }
  },
}

/** A recording that is gone is looked up in the dictionary as soon as the element is shown. */
async function withRecording<Item extends SaveRecord & Partial<Pronunciation>>(item: Item): Promise<Item> {
  const { pronounceSource } = item
  if (!pronounceSource?._type) return item
  try {
    return { ...item, pronounceSource: await uriAdapter.tryToTransform(pronounceSource) }
  } catch (error) {
    wordCardLogger().warn(`The recording of "${item.word}" was not copied.`, error)
    return { ...item, pronounceSource: undefined, pronounceFileName: '' }
  }
}
