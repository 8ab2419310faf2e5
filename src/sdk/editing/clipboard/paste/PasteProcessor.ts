import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { PasteContext } from './PasteContext'

type MaybeLater<T> = T | undefined | Promise<T | undefined>

/** Reads one kind of content. Each step may find that there is nothing for it. */
export interface PasteProcessor<Raw> {
  extract(context: PasteContext): MaybeLater<Raw>
  parse(raw: Raw): MaybeLater<SaveRecord[]>
  /** Makes the records ready to be put on the slide. */
  transform(records: SaveRecord[]): MaybeLater<SaveRecord[]>
}
