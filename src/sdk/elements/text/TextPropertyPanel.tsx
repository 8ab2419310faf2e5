import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import {
  PropertyPanelRefresh,
  PropertyPanelTarget,
  type PropertyPanelEntry,
} from '../../kernel/ids/IPropertyPanelProvider'
import { textEditorManager } from '../../text-layer/textEditorManager'

export const TextPropertyPanel: PropertyPanelEntry = {
  key: 'TextPropertyPanel',
  name: '文本',
  category: PropertyPanelTarget.Element,
  level: PropertyPanelRefresh.Partial,
  isShow(_context, ids) {
    const models = serviceAccessor.modelService
    const found = ids.filter((id) => models.isModelExist(id)).map((id) => models.getModelSync(id)!)
    return found.length > 0 && found.every(({ ctrlElement }) => ctrlElement.canEditText())
  },
  activated(activate) {
    textEditorManager.onPropertyFeedbackChanged(activate)
  },
  component: () => <div className="text-panel">我是文本panel</div>,
}
