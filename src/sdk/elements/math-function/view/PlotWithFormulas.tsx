import { useCallback, useMemo, useState } from 'react'
import { FunctionChart } from '../chart/FunctionChart'
import { toChartViewSettings, type PlotView } from '../chart/plotView'
import type { MathFunctionModel } from '../MathFunctionModel'
import { displayFunctions } from './displayFunctions'
import { fitFormulas, plotWidth } from './fitFormulas'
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

  const [widest, setWidest] = useState(0)
  const handleTypeset = useCallback(
    (widestFormula: number) => {
      setWidest(widestFormula)
      onTypeset?.(fitFormulas(widestFormula).plotSize * (data.get('width') / plotWidth))
    },
    [data, onTypeset],
  )

  const plotSize = height / scale
  return (
    <div className="orvu-math-function" style={{ width: plotWidth, height: plotSize, transform: `scale(${scale})` }}>
      <div style={{ width: plotSize, height: plotSize }}>
        <FunctionChart
          dataList={functions}
          startView={startView}
          canOperate={canOperate}
          onViewChange={onViewChange}
          afterOptionUpdate={onPlotted}
        />
      </div>
      <FormulaList functions={functions} scale={fitFormulas(widest).formulaScale} onTypeset={handleTypeset} />
    </div>
  )
}
