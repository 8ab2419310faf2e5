/*
 * Shows function curves in a square and lets the user move and zoom them. The view is state of the
 * chart: gestures and buttons both change it through one function, which redraws at once and
 * reports to the owner with a delay. The drawing code is loaded on mount, so the box stays empty
 * until it arrives.
 */
import { useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react'
import { usePressShield } from '../../../ui/usePressShield'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import type { MathFunctionItem } from '../MathFunctionItem'
import { MathFunctionIcon, type MathFunctionIconType } from '../MathFunctionIcon'
import { createFuncViewerSaveInfo } from '../records/funcViewerRecords'
import type { FunctionPlot } from './FunctionPlot'
import { toChartViewSettings, zoomPlotView, type PlotView } from './plotView'
import { useViewGestures } from './useViewGestures'
import './FunctionChart.css'

export interface FunctionChartProps {
  /** Width and height, px. */
  size: number
  /**
   * Compared by reference: a new array with the same functions draws everything again.
   */
  dataList: readonly MathFunctionItem[]
  /** What is shown at first. */
  startView: PlotView
  /** Id of the function whose curve stands out. */
  highlighted?: string
  /** The user may move and zoom the view. */
  canOperate?: boolean
  /** Called when the view rests after a change. */
  onViewChange?(view: PlotView): void
  /** Called each time the curves were drawn. */
  afterOptionUpdate?(): void
}

const REPORT_AFTER_MS = 50

/** That of a new plot. */
const originView = toChartViewSettings(createFuncViewerSaveInfo([]))

/** The curves of functions over a grid, a square. */
export function FunctionChart({
  size,
  dataList,
  startView,
  highlighted,
  canOperate = false,
  onViewChange,
  afterOptionUpdate,
}: FunctionChartProps) {
  const chart = useRef<HTMLDivElement>(null)
  const box = useRef<HTMLDivElement>(null)
  usePressShield(chart, canOperate)
  // Only the first startView counts; a later one doesn't move a chart that is already mounted.
  const [view, setView] = useState(startView)
  const report = useRef<ReturnType<typeof setTimeout>>()
  const change = (changed: PlotView) => {
    setView(changed)
    clearTimeout(report.current)
    // Each change restarts the wait, so changes at 0, 20 and 40 ms lead to one report at about 90
    // ms, with the last view.
    report.current = setTimeout(() => onViewChange?.(changed), REPORT_AFTER_MS)
  }
  const handlers = useViewGestures(box, { view, change, isEnabled: canOperate })

  const plot = useFunctionPlot(box)
  const afterDraw = useRef(afterOptionUpdate)
  // Runs after every render and, being declared first, before the drawing effect. So the newest
  // callback is called, while a new callback alone causes no redraw.
  useLayoutEffect(() => {
    afterDraw.current = afterOptionUpdate
  })
  // The plot is a dependency because it arrives late: its arrival triggers the first drawing.
  useLayoutEffect(() => {
    plot?.draw({ size, functions: dataList, view, highlighted })
    if (plot) afterDraw.current?.()
  }, [plot, size, dataList, view, highlighted])

  // The buttons are siblings of the box with the gesture handlers, so a press on a button doesn't
  // bubble into those.
  return (
    <div ref={chart} className="orvu-function-chart" style={{ width: size, height: size }}>
      <div ref={box} className={`orvu-function-chart-axes ${canOperate ? 'movable' : ''}`} {...handlers} />
      {canOperate && <ViewButtons view={view} change={change} />}
    </div>
  )
}

function useFunctionPlot(box: RefObject<HTMLDivElement>): FunctionPlot | undefined {
  const [plot, setPlot] = useState<FunctionPlot>()
  useEffect(() => {
    const node = box.current!
    // The cleanup needs this variable, since the `plot` state it closes over is still undefined.
    let opened: FunctionPlot | undefined
    let isGone = false
    void import('./FunctionPlot').then(({ FunctionPlot: Plot }) => {
      if (!isGone) setPlot((opened = new Plot(node)))
    })
    return () => {
      // When the chart unmounts during the import, no plot is created that nobody would dispose
      // of.
      isGone = true
      opened?.dispose()
    }
  }, [box])
  return plot
}

function ViewButtons({ view, change }: { view: PlotView; change(view: PlotView): void }) {
  const i18n = useService(II18ner)
  // Without a centre, zooming keeps the middle in place: zooming in on -15 to 15 gives -10 to 10.
  const buttons: [MathFunctionIconType, string, () => PlotView][] = [
    ['ic_zoom_in', 'zoomIn', () => zoomPlotView(view, 'in')],
    ['ic_zoom_out', 'zoomOut', () => zoomPlotView(view, 'out')],
    ['ic_origin', 'backToOrigin', () => originView],
  ]
  return (
    <div className="orvu-function-chart-operations">
      {buttons.map(([icon, text, next]) => (
        <button
          key={icon}
          type="button"
          title={i18n.formatMessage(`mathFunc:${text}`)}
          aria-label={i18n.formatMessage(`mathFunc:${text}`)}
          onClick={() => change(next())}
        >
          <MathFunctionIcon type={icon} />
        </button>
      ))}
    </div>
  )
}
