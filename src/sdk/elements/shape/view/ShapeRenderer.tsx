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

const lineTypes = new Set(['Line', 'LineArrowEnd', 'PPTXLine'])

/** Any shape. */
export function ShapeRenderer({ model }: ShapeViewProps) {
  const { ctrlElement } = model
  const type = getShapeElementType(ctrlElement.getGeometryType(), ctrlElement.getLine())
  if (lineTypes.has(type))
    return (
      <div className="shape-component-container">
        <LineShapeView model={model} />
      </div>
    )
  return (
    <div className="shape-component-container orvu__shape">
      {type === 'PPTXShape' ? <ImportedShapeView model={model} /> : <ShapeSvg model={model} />}
      {ctrlElement.canEditText() && <ShapeInlineText model={model} />}
    </div>
  )
}
