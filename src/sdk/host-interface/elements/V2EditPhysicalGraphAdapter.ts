import { openPhysicalGraphPage } from '../../elements/physical-graph/openPhysicalGraphEditor'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { addElement } from './addElement'

export const IEditPhysicalGraph: ServiceId<V2EditPhysicalGraphAdapter> = Symbol('IEditPhysicalGraph')

/** Always beside the player's page, wherever the other tools are. */
const velloraxUrl = '/extensions/physical-map/preparing'

/** As the page hands a diagram over. */
interface DrawnGraph {
  EditUrl: string
  DisplayUrl: string
  /** Of the picture. */
  thumbUrl: string
}

/** Diagrams of physics, which the user draws on a page of the web. */
@injectable()
export class V2EditPhysicalGraphAdapter {
  open() {
    openPhysicalGraphPage(velloraxUrl, (graph) => addElement('PhysicalGraph', graph))
  }

  add({ EditUrl: editUrl, DisplayUrl: displayUrl, thumbUrl }: DrawnGraph) {
    return addElement('PhysicalGraph', { editUrl, displayUrl, thumbUrl })
  }

  getVelloraxUrl() {
    return { velloraxUrl }
  }
}
