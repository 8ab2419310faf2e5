import { Emitter } from '../../kernel/base/Emitter'

class RemarkEvents {
  /** Hosts show the layout page of their property panel. */
  readonly remarkLayoutPropertyPanelActive = new Emitter<object>()
  onRemarkLayoutPropertyPanelActive = this.remarkLayoutPropertyPanelActive.event
}

export const remarkEvents = new RemarkEvents()
