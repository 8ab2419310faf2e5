import { recordStep } from '../../editing/history/recordStep'
import { useService } from '../../kernel/di/useService'
import {
  PropertyPanelRefresh,
  PropertyPanelTarget,
  type PropertyPanelEntry,
} from '../../kernel/ids/IPropertyPanelProvider'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import type { ElementModel } from '../../model/ElementModel'
import { useRedrawOn } from '../useRedrawOn'
import { NumberField } from './NumberField'

function ElementPanel() {
  const selection = useService(ISelectionService)
  useRedrawOn(selection.onSelectedElementChange)
  const elements = selection.getSelectedElements()
  const [element] = elements
  return elements.length === 1 ? (
    <ElementPlace key={element.id} element={element} />
  ) : (
    <p>选中了 {elements.length} 个元素</p>
  )
}

function ElementPlace({ element: { ctrlElement, data } }: { element: ElementModel }) {
  useRedrawOn(data.onStateChange)
  const { x, y, rotation } = ctrlElement.getPositionInfo()
  // A mind map is a point on the slide; its size is that of what it draws.
  const { width = 0, height = 0 } = ctrlElement.getEditableProperty()
  const field = (name: string, value: number, change: (value: number) => void) => (
    <label className="workbench-field">
      {name}
      <NumberField precision={0} value={value} onChange={(changed) => recordStep(() => change(changed))} />
    </label>
  )
  return (
    <>
      {field('左', x, (left) => ctrlElement.updatePosition({ x: left, y }))}
      {field('上', y, (top) => ctrlElement.updatePosition({ x, y: top }))}
      {field('旋转', rotation, (degrees) => ctrlElement.setRotationAngleInDegree(degrees))}
      <p className="workbench-field">
        大小
        <span>
          {Math.round(width)} × {Math.round(height)}
        </span>
      </p>
    </>
  )
}

export const elementPanel: PropertyPanelEntry = {
  key: 'element',
  name: '位置',
  category: PropertyPanelTarget.Element,
  level: PropertyPanelRefresh.All,
  component: ElementPanel,
}
