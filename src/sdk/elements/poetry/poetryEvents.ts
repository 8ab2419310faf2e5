import { Emitter } from '../../kernel/base/Emitter'

const poetryEditModeChanged = new Emitter<boolean>()

/** What the host hears of the poem pages. */
export const poetryEvents = {
  poetryEditModeChanged,
  /** The words of a page are about to be edited, or no longer. */
  onPoetryEditModeChanged: poetryEditModeChanged.event,
}
