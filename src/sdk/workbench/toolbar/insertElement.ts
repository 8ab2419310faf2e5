import { recordStep } from '../../editing/history/recordStep'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'

/** Puts a new element on the current slide, as one step to undo. */
export async function insertElement(creating: SaveRecord | Promise<SaveRecord | undefined>) {
  const element = await creating
  if (element) recordStep(() => void serviceAccessor.slideService.addElements([element]))
}
