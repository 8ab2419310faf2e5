import type { ShapeModel } from '../model/ShapeModel'
import { getShapeElementType } from '../records/shapeTypes'
import { ImportedShapeView } from './ImportedShapeView'
import { LineShapeView } from './LineShapeView'
import { ShapeInlineText } from './ShapeInlineText'
import { ShapeSvg } from './ShapeSvg'
import './Shape.css'

interface ShapeViewProps {
  model: ShapeModel
}

/** Presets and freehand shapes. */
function FreeShapeRenderer({ model }: ShapeViewProps) {
  return (
    <div className="orvu__shape">
      <ShapeSvg model={model} />
      {model.ctrlElement.canEditText() && <ShapeInlineText model={model} />}
    </div>
  )
}

function PPTXShapeRenderer({ model }: ShapeViewProps) {
  return (
    <div className="orvu__shape">
      <ImportedShapeView model={model} />
      {model.ctrlElement.canEditText() && <ShapeInlineText model={model} />}
    </div>
  )
}

const views = {
  FreeShape: FreeShapeRenderer,
  Line: LineShapeView,
  LineArrowEnd: LineShapeView,
  PPTXLine: LineShapeView,
  PPTXShape: PPTXShapeRenderer,
}

/** Any shape. */
export function ShapeRenderer({ model }: ShapeViewProps) {
  const { ctrlElement } = model
  const View = views[getShapeElementType(ctrlElement.getGeometryType(), ctrlElement.getLine())]
  return (
    <div className="shape-component-container">
      <View model={model} />
    </div>
  )
}
