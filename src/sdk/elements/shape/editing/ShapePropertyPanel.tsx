/*
 * Shows some of the first selected shape's look in the property panel and lets the user change the
 * fill. The adapter copies the shape's properties into an observable store, from which the view
 * renders. Edits go the other way, from the button through the adapter to the selected
 * controllers, and don't write to the store themselves.
 */
import { action, makeObservable, observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { recordStep } from '../../../editing/history/recordStep'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import {
  PropertyPanelTarget,
  type PropertyPanelAdapterLike,
  type PropertyPanelEntry,
} from '../../../kernel/ids/IPropertyPanelProvider'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import type { ShapeController, ShapeEditableProperty } from '../model/ShapeController'

/** The look of the selected shape, as the panel shows it. */
class ShapePanelStore {
  path = ''
  fill = ''
  stroke = ''
  geometryType = ''
  strokeColor = ''
  shapeOpacity = 0
  lineType = 'None'
  strokeWidth = 0

  constructor() {
    makeObservable(this, {
      path: observable,
      fill: observable,
      stroke: observable,
      geometryType: observable,
      strokeColor: observable,
      shapeOpacity: observable,
      lineType: observable,
      strokeWidth: observable,
      update: action,
    })
  }

  /** Takes the values that the panel knows. */
  update(values: ShapeEditableProperty) {
    // The initial values above make the fields own properties, which this test relies on. Names
    // without such a field are dropped.
    const known = Object.entries(values).filter(([name]) => Object.hasOwn(this, name))
    Object.assign(this, Object.fromEntries(known))
  }
}

const selectedShapes = () =>
  orvuDepsContainer
    .get(ISelectionService)
    .getSelectedElements()
    .map(({ ctrlElement }) => ctrlElement as ShapeController)

class ShapePanelAdapter implements PropertyPanelAdapterLike {
  store = new ShapePanelStore()

  update() {
    const [shape] = selectedShapes()
    // With several shapes selected the first one speaks for all; with none the store keeps its
    // last values.
    if (shape) this.store.update(shape.getEditableProperty())
  }

  setFill(color: string) {
    // One step encloses the whole loop, so the shapes are changed within a single recording.
    recordStep(() => selectedShapes().forEach((shape) => shape.setFill(color)))
  }
}

const randomGrey = () => {
  // Gives whole levels from 0 to 254; a random 0.5 becomes 127.
  const level = Math.floor(Math.random() * 255)
  return `rgb(${level},${level},${level})`
}

const ShapePanelView = observer(function ShapePanelView({ adapter }: { adapter: ShapePanelAdapter }) {
  const { fill, strokeWidth, stroke, lineType } = adapter.store
  return (
    <div>
      <p>我是形状panel</p>
      <p>fill: {fill}</p>
      <p>strokeWidth: {strokeWidth}</p>
      <p>strokeColor: {stroke}</p>
      <p>lineType: {lineType}</p>
      <button type="button" onClick={() => adapter.setFill(randomGrey())}>
        改变填充色
      </button>
    </div>
  )
})

export const ShapePropertyPanel: PropertyPanelEntry = {
  key: 'ShapePropertyPanel',
  name: '形状',
  category: PropertyPanelTarget.Element,
  isShow(_context, ids) {
    const models = serviceAccessor.modelService
    const found = ids.filter((id) => models.isModelExist(id)).map((id) => models.getModelSync(id)!)
    // The length is tested because every() is true for an empty list. Ids without a model were
    // dropped before and don't hide the panel.
    return found.length > 0 && found.every(({ data }) => data.get('_type') === 'Shape')
  },
  component: ShapePanelView,
  adapter: ShapePanelAdapter,
}
