import { sweptOutline } from '../ErasePath'
import type { Point } from '../geometry/Point'
import type { PaintLayer } from '../layer/PaintLayer'
import { PaintStroke } from '../layer/PaintStroke'
import { type PaintBrush, PaintBrushMode } from '../brush/PaintBrush'
import type { LiveInk } from './LiveInk'
import { PenTrail } from './PenTrail'

/** What one pointer is doing on the canvas, from its press to its release. Points lie in the scene. */
export interface ActiveStroke {
  move(points: Point[]): void
  end(): void
  /** As if it had never begun, as far as that is possible. */
  cancel(): void
}

interface Tools {
  layer: PaintLayer
  ink: LiveInk
}

type StartStroke = (tools: Tools, start: Point, brush: PaintBrush) => ActiveStroke

/** A line on the top canvas; `finish` gets it when the pointer is lifted. */
function drawTrail({ ink }: Tools, trail: PenTrail, finish: (trail: PenTrail) => void): ActiveStroke {
  ink.start(trail)
  return {
    move: (points) => ink.extend(trail, points),
    end: () => finish(trail),
    cancel: () => ink.remove(trail),
  }
}

const pencil: StartStroke = (tools, start, { color = '#fff', width = 1 }) => {
  const { layer, ink } = tools
  return drawTrail(tools, new PenTrail(start, { style: color, width }), (trail) => {
    const stroke = new PaintStroke(trail.toPath(), { stroke: color, strokeWidth: width })
    layer.add(stroke)
    layer.pureRenderCanvas(layer.contextContainer, [stroke])
    ink.remove(trail)
    layer.fire('event:data-change', { type: 'add' })
  })
}

const lasso: StartStroke = (tools, start, { color = '#fff', width = 1 }) =>
  drawTrail(tools, new PenTrail(start, { style: color, width }), (trail) => {
    tools.ink.remove(trail)
    tools.layer.fire('path:select', { path: trail.toPath() })
  })

const pattern: StartStroke = (tools, start, { color = '#fff', width = 1, brush }) => {
  const { layer, ink } = tools
  const picture = brush?.imageBitmap
  const style = (picture && layer.contextTop.createPattern(picture, 'repeat')) ?? color
  return drawTrail(tools, new PenTrail(start, { style, width }), (trail) => {
    layer.fire('path:beforeCreated', { mode: PaintBrushMode.Pattern })
    ink.remove(trail)
  })
}

const eraser: StartStroke = ({ layer }, start, { width = 1, height = 1 }) => {
  // The eraser stays as large as it looks, however near the view is.
  const size = { width: width / layer.getZoom(), height: height / layer.getZoom() }
  let last = start
  const report = (status: string) => layer.fire('path:erase:draw', { path: layer.erasePath, status })
  const sweepTo = (point: Point) => {
    layer.erasePath.push(sweptOutline(last, point, size))
    last = point
  }
  const end = () => {
    report('end')
    report('reset')
  }
  report('start')
  sweepTo(start)
  report('moving')
  return {
    move([...points]) {
      sweepTo(points.at(-1)!)
      report('moving')
    },
    end,
    cancel: end,
  }
}

export const strokeKinds: Record<PaintBrushMode, StartStroke> = {
  [PaintBrushMode.Pencil]: pencil,
  [PaintBrushMode.Select]: lasso,
  [PaintBrushMode.Pattern]: pattern,
  [PaintBrushMode.Erase]: eraser,
}
