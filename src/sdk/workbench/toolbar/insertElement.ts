import { recordStep } from '../../editing/history/recordStep'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { SaveRecord } from '../../kernel/base/SaveRecord'

/** Puts a new element on the current slide, as one step to undo. */
export async function insertElement(creating: SaveRecord | Promise<SaveRecord | undefined>) {
  const element = await creating
  if (element) recordStep(() => void serviceAccessor.slideService.addElements([element]))
}
