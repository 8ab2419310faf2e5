import { clamp } from 'lodash-es'
import type { FuncMeshSaveInfo } from '../records/funcViewerRecords'

export interface AxisRange {
  start: number
  end: number
}

/** The part of the plane that a plot shows. A unit is as long on both axes, so both ranges have the same span. */
export interface PlotView {
  x: AxisRange
  y: AxisRange
}

export interface StoredPlotView {
  /** Right edge and top edge, counted in stored units from where the axes are in the middle, and the size of the view. */
  visualBounds?: string
  /** Top edge of a view that lies wholly below the x axis. */
  visualTop?: string
  funcMeshSaveInfo: FuncMeshSaveInfo
}

export const defaultPlotView: PlotView = { x: { start: -50, end: 50 }, y: { start: -50, end: 50 } }

/** Stored units: how wide the plot is, how far its middle is from an edge, and where the edges are of a centred view. */
const stored = { size: 614, half: 307, centred: 693 }

/** The bounds hold no view that lies wholly below the x axis: other programs show this one, which ends at the axis. */
const lowestTop = 999

export function toStoredPlotView({ x, y }: PlotView): StoredPlotView {
  const span = x.end - x.start
  const step = span / 10 > 1 ? Math.round(span / 10) : Number((span / 10).toPrecision(1))
  const cell = Math.round((stored.size * step) / (5 * span) - 0.5)
  const unit = Number(((span / 2) * (cell / 300)).toFixed(2))
  const right = -((stored.half * (15 - ((x.end / 20) * cell) / unit)) / 15 - stored.centred)
  const top = -((stored.half * (((y.end / 20) * cell) / unit - 15)) / 15 - stored.centred)
  return {
    visualBounds: [right, Math.min(top, lowestTop), stored.size, stored.size].join(),
    visualTop: y.end < 0 ? String(y.end) : undefined,
    funcMeshSaveInfo: {
      basicSize: `${cell},${cell}`,
      graduationTagScale: '1',
      graduationTagStep: '5,5',
      graduationTagValueStep: `${step},${step}`,
      showTypes: 'GraduationTag, CoordinateAxes, Mesh',
      xGraduation: '1',
      yGraduation: '1',
      _type: 'FuncMeshSaveInfo',
    },
  }
}

/**
 * The width of a cell was rounded down, so grid and step leave a small range of spans. Of these the roundest is the one
 * that somebody chose.
 */
function spanOf(cell: number, step: number): number {
  const widest = (stored.size * step) / (5 * cell)
  const narrowest = (stored.size * step) / (5 * (cell + 1))
  const middle = (widest + narrowest) / 2
  const digit = 10 ** Math.floor(Math.log10(middle))
  const candidates = [digit, digit / 5].map((unit) => Number((Math.round(middle / unit) * unit).toPrecision(6)))
  return candidates.find((span) => span >= narrowest && span <= widest) ?? middle
}

/** Gives the view that a plot wrote. */
export function toChartViewSettings({
  visualBounds = '',
  visualTop = '0',
  funcMeshSaveInfo,
}: StoredPlotView): PlotView {
  const cell = parseFloat(funcMeshSaveInfo.basicSize)
  const step = parseFloat(funcMeshSaveInfo.graduationTagValueStep)
  const [right, top] = visualBounds.split(',').map(parseFloat)
  const span = spanOf(cell, step)
  if (!(span > 0 && Number.isFinite(span + right + top))) return defaultPlotView
  const offset = (bound: number) => ((bound - stored.centred) / stored.half) * (span / 2)
  return viewOf(span, span / 2 + offset(right), top === lowestTop ? parseFloat(visualTop) || 0 : span / 2 - offset(top))
}

function viewOf(span: number, right: number, top: number): PlotView {
  return { x: { start: right - span, end: right }, y: { start: top - span, end: top } }
}

export function movePlotView({ x, y }: PlotView, dx: number, dy: number): PlotView {
  return viewOf(x.end - x.start, x.end + dx, y.end + dy)
}

const leastSpan = 1
const largestSpan = 10_000

/** Spans on which a plot has ten round steps: 1, 2, 5, 10 and so on. Only these can be stored without a loss. */
function nextSpan(span: number, direction: 'in' | 'out'): number {
  const magnitude = 10 ** Math.floor(Math.log10(span) - 1)
  // Moving a view leaves tiny errors in its span.
  const current = Number(span.toPrecision(6))
  const spans = [1, 2, 5, 10, 20, 50, 100].map((factor) => Number((factor * magnitude).toPrecision(1)))
  const next = direction === 'out' ? spans.find((one) => one > current) : spans.findLast((one) => one < current)
  return clamp(next!, leastSpan, largestSpan)
}

/** What is at `centre` stays there. Both parts of it run from 0 at the left or top to 1. */
export function zoomPlotView(view: PlotView, direction: 'in' | 'out', centre = { x: 0.5, y: 0.5 }): PlotView {
  const span = view.x.end - view.x.start
  const grown = nextSpan(span, direction) - span
  return viewOf(span + grown, view.x.end + grown * (1 - centre.x), view.y.end + grown * centre.y)
}
