import type { SVGProps } from 'react'
import { paintedParts } from '../../../editing/draw-layer/shapeParts'
import paper from '../../../kernel/base/paper'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { normalizeColor } from '../../../kernel/utils/colors'
import { isArrow } from '../geometry/lineGeometry'
import { pointsToClosedPath } from '../geometry/outlinePaths'
import { rectangleMarkPoints } from '../geometry/adjustablePaths'
import type { ShapeController } from '../model/ShapeController'
import type { ShapeModel } from '../model/ShapeModel'
import { MIN_SHAPE_SIZE } from '../records/shapeTypes'
import { paintOf, usePaintId } from './ShapePaints'

const presetsWithParts = ['SmilingFace', 'Medal', 'Fire', 'Scroll', 'Banner', 'RotationArrow']

export function drawingSize({ data }: ShapeModel) {
  const { width, height } = data.getSome(['width', 'height'])
  return { width: Math.max(MIN_SHAPE_SIZE, width), height: Math.max(MIN_SHAPE_SIZE, height) }
}

/** The outline of a shape with its fill and stroke. */
export function ShapeSvg({ model, showStroke = true }: { model: ShapeModel; showStroke?: boolean }) {
  const id = usePaintId()
  const { ctrlElement: shape } = model
  const { width, height } = drawingSize(model)
  const fill = paintOf(shape.getFill(), `${id}-fill`)
  const stroke = paintOf(shape.getStroke(), `${id}-stroke`)
  const strokeWidth = shape.getStrokeWidth()
  const line = shape.getLine()
  const marker = `url(#${id}-arrow)`
  // Where the text of an unfilled shape will come, the pointer is on the shape too.
  const canHoldText = useService(IConfigService).isEditMode() && shape.canEditText()
  const isLineLike = ['Line', 'FreeLine'].includes(shape.getGeometryType())

  const look: SVGProps<SVGPathElement> = {
    fill: fill.paint,
    stroke: stroke.paint,
    strokeWidth: showStroke ? strokeWidth : 0,
    strokeDasharray: shape.getDash().join() || undefined,
    markerStart: isArrow(line?.headEnd) ? marker : undefined,
    markerEnd: isArrow(line?.tailEnd) ? marker : undefined,
    pointerEvents: canHoldText ? 'all' : 'visiblepainted',
  }
  const opacity = shape.getOpacity()
  const hasArrow = Boolean(look.markerStart || look.markerEnd)
  const hasDefinitions = hasArrow || Boolean(fill.definition || stroke.definition)
  return (
    <svg
      width={width}
      height={height}
      viewBox={`0,0,${width},${height}`}
      preserveAspectRatio="xMinYMin slice"
      style={{ display: 'block', overflow: 'visible', opacity: opacity === 1 ? undefined : opacity }}
      pointerEvents={isLineLike ? 'all' : 'none'}
    >
      {hasDefinitions && (
        <defs>
          {fill.definition}
          {stroke.definition}
          {hasArrow && (
            <marker
              id={`${id}-arrow`}
              markerUnits="strokeWidth"
              markerWidth={6}
              markerHeight={6}
              viewBox="0 0 12 12"
              refX={6}
              refY={6}
              orient="auto-start-reverse"
            >
              <path
                d="M2,2 L10,6 L2,10 L7,6 L2,2"
                strokeDasharray={30}
                fill={fill.paint}
                stroke={stroke.paint}
                strokeWidth={2}
              />
            </marker>
          )}
        </defs>
      )}
      {shape.getGeometryType() === 'RectangleMark' ? (
        <RectangleMark shape={shape} width={width} height={height} look={look} />
      ) : (
        outline({ shape, look })
      )}
    </svg>
  )
}

interface OutlineProps {
  shape: ShapeController
  look: SVGProps<SVGPathElement>
}

function outline({ shape, look }: OutlineProps) {
  // Paths of other programs may begin with their fill rule.
  const path = shape.getPath().replace(/F[01]/g, '')
  const geometryType = shape.getGeometryType()
  if (presetsWithParts.includes(geometryType)) {
    const stroke = { stroke: look.stroke!, strokeWidth: Number(look.strokeWidth ?? 1) }
    return paintedParts(path, geometryType, look.fill!, stroke).map(({ path: part, ...painted }, index) => (
      <path key={index} {...look} {...painted} d={part} />
    ))
  }
  return <path {...look} d={path} style={{ transform: shape.isCustomShape() ? toCorner(path) : undefined }} />
}

/** Freehand outlines are drawn from the element's corner, wherever they begin. */
function toCorner(path: string) {
  const { x, y } = new paper.CompoundPath(path).bounds
  return `translate(${-x}px, ${-y}px)`
}

/** A rectangle, and the line that points out of it. */
function RectangleMark({ shape, width, height, look }: OutlineProps & { width: number; height: number }) {
  const isStrokeHidden = look.strokeWidth === 0 || normalizeColor(look.stroke!).a === 0
  const points = rectangleMarkPoints({ w: width, h: height, adjusts: shape.getAdjusts() })
  return (
    <>
      <path {...look} d={pointsToClosedPath([0, 0], [width, 0], [width, height], [0, height])} />
      <polyline
        points={points.map((point) => point.join()).join(' ')}
        fill="none"
        stroke={isStrokeHidden ? look.fill : look.stroke}
        strokeWidth={isStrokeHidden ? 2 : look.strokeWidth}
        strokeDasharray={look.strokeDasharray}
      />
    </>
  )
}
