import { Emitter } from '../../kernel/base/Emitter'

/** What hosts hear of all activities of the page. */
class ActivityEvents {
  /** The formula of an item has been inserted, changed or deleted. */
  readonly activityFormulaChange = new Emitter()
  /** The time for each question has been changed, or a change of the configuration undone or redone. */
  readonly activityConfigChange = new Emitter()
  onActivityFormulaChange = this.activityFormulaChange.event
  onActivityConfigChange = this.activityConfigChange.event
}

export const activityEvents = new ActivityEvents()
