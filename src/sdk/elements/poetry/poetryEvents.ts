import { Emitter } from '../../kernel/base/Emitter'

const poetryEditModeChanged = new Emitter<boolean>()

export const poetryEvents = {
  poetryEditModeChanged,
  /** The texts of a page are about to be edited, or no longer. */
  onPoetryEditModeChanged: poetryEditModeChanged.event,
}
