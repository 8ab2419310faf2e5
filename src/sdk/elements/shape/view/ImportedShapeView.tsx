import { Fragment } from 'react'
import paper from '../../../kernel/base/paper'
import type { PPTXShapeController } from '../model/ImportedShapeController'
import type { ShapeModel } from '../model/ShapeModel'
import { PenLineCap, PenLineJoin } from '../records/ShapeRecord'
import { EFillMode } from '../../../save-info/values/enums'
import { paintOf, usePaintId } from './ShapePaints'
import { drawingSize, ShapeSvg } from './ShapeSvg'

/** Parts only shade the fill below them. */
const shades: Partial<Record<EFillMode, { fill: string; opacity: number }>> = {
  [EFillMode.Darken]: { fill: '#000000', opacity: 0.25 },
  [EFillMode.DarkenLess]: { fill: '#000000', opacity: 0.125 },
  [EFillMode.Lighten]: { fill: '#ffffff', opacity: 0.25 },
  [EFillMode.LightenLess]: { fill: '#ffffff', opacity: 0.125 },
}

const caps = {
  [PenLineCap.Flat]: 'butt',
  [PenLineCap.Triangle]: 'butt',
  [PenLineCap.Square]: 'square',
  [PenLineCap.Round]: 'round',
} as const

const joins = {
  [PenLineJoin.Bevel]: 'bevel',
  [PenLineJoin.Miter]: 'miter',
  [PenLineJoin.Round]: 'round',
} as const

/** A shape from a presentation file: its outline, and over it the parts with their strokes and shades. */
export function ImportedShapeView({ model }: { model: ShapeModel }) {
  const id = usePaintId()
  const shape = model.ctrlElement as PPTXShapeController
  const { width, height } = drawingSize(model)
  const parts = shape.getShapePaths()
  const { dashStyle, lineCap, lineJoin } = shape.getPenSetting() ?? {}
  const brush = shape.getStroke()
  // Each part has the whole gradient.
  const boxOf = (path: string) =>
    brush?._type === 'LinearGradientBrush' ? new paper.CompoundPath(path).bounds : undefined
  return (
    <>
      <ShapeSvg model={model} showStroke={parts.length === 0 || shape.hasArrow()} />
      <svg
        width={width}
        height={height}
        viewBox={`0,0,${width},${height}`}
        preserveAspectRatio="xMinYMin slice"
        style={{ position: 'absolute', top: 0, left: 0, overflow: 'visible', opacity: shape.getOpacity() }}
        pointerEvents="none"
      >
        {parts.map(({ path, isFilled, isStroke, fillMode }, index) => {
          const shade = fillMode && shades[fillMode]
          const stroke = paintOf(brush, `${id}-${index}`, boxOf(path))
          return (
            <Fragment key={index}>
              {stroke.definition && <defs>{stroke.definition}</defs>}
              <path
                d={path}
                fill={(isFilled && shade?.fill) || 'none'}
                opacity={shade?.opacity}
                stroke={stroke.paint}
                strokeWidth={isStroke ? shape.getStrokeWidth() : 0}
                strokeLinecap={lineCap && caps[lineCap]}
                strokeLinejoin={lineJoin && joins[lineJoin]}
                strokeDashoffset={dashStyle?.offset}
                strokeDasharray={shape.getDash().join(' ') || undefined}
              />
            </Fragment>
          )
        })}
      </svg>
    </>
  )
}
