import { openPhysicalGraphPage } from '../../elements/physical-graph/openPhysicalGraphEditor'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { extensionPageUrl } from '../../ui/tool-window/toolPageUrl'
import { addElement } from './addElement'

export const IEditPhysicalGraph: ServiceId<V2EditPhysicalGraphAdapter> = Symbol('IEditPhysicalGraph')

const editorUrl = () => extensionPageUrl('/extensions/physical-map/preparing')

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
    openPhysicalGraphPage(editorUrl(), (graph) => addElement('PhysicalGraph', graph))
  }

  add({ EditUrl: editUrl, DisplayUrl: displayUrl, thumbUrl }: DrawnGraph) {
    return addElement('PhysicalGraph', { editUrl, displayUrl, thumbUrl })
  }

  getVelloraxUrl() {
    return { velloraxUrl: editorUrl() }
  }
}
