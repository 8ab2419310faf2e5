import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { recordStep } from '../history/recordStep'

/** Puts new elements on the current slide and selects them, as one step to undo. Gives the ids of their models. */
export function insertElements(...records: SaveRecord[]): string[] {
  return recordStep(() => serviceAccessor.slideService.addElements(records))
}
