import { useCallback, useMemo, useState } from 'react'
import { FunctionChart } from '../chart/FunctionChart'
import { toChartViewSettings, type PlotView } from '../chart/plotView'
import type { MathFunctionModel } from '../MathFunctionModel'
import { displayFunctions } from './displayFunctions'
import { mathFunctionRatio, calcMathDrawHeight, plotWidth } from './fitFormulas'
import { FormulaList } from './FormulaList'
import './mathFunction.css'

interface PlotWithFormulasProps {
  model: MathFunctionModel
  /** The view can be moved and zoomed. */
  canOperate?: boolean
  onViewChange?(view: PlotView): void
  /** Called when the curves are drawn. */
  onPlotted?(): void
  /** Called when the formulas are typeset, with the height that the element should have. */
  onTypeset?(height: number): void
}

/** Laid out for one width and scaled to the element's own. */
export function PlotWithFormulas({ model, canOperate, onViewChange, onPlotted, onTypeset }: PlotWithFormulasProps) {
  const { data } = model
  const { width, height } = data.getSome(['width', 'height'])
  const [startView] = useState(() => toChartViewSettings(data.getIn('funcViewerSaveInfo')))
  const functionCollection = data.getIn(['funcViewerSaveInfo', 'functionCollection'])
  const formulas = data.getIn('mathExpressionCollection')
  const functions = useMemo(() => displayFunctions(functionCollection, formulas), [functionCollection, formulas])
  const scale = width / plotWidth

  const plotSize = height / scale

  const handleTypeset = useCallback(
    (widest: number) => onTypeset?.(calcMathDrawHeight(widest) * (data.get('width') / plotWidth)),
    [data, onTypeset],
  )
  const style = { width: plotWidth, height: plotSize, transform: `scale(${scale})`, '--plot-scale': scale }
  return (
    <div className="orvu__math-function-wrapper" style={style}>
      <FunctionChart
        size={plotSize}
        dataList={functions}
        startView={startView}
        canOperate={canOperate}
        onViewChange={onViewChange}
        afterOptionUpdate={onPlotted}
      />
      <FormulaList functions={functions} scale={mathFunctionRatio(plotSize)} onTypeset={handleTypeset} />
    </div>
  )
}
