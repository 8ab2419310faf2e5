import { LineChart, type LineSeriesOption } from 'echarts/charts'
import { GridComponent, type GridComponentOption } from 'echarts/components'
import { init, use, type ComposeOption } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'
import { memoize } from 'lodash-es'
import { plotExpression } from '../formula/plotExpression'
import { functionPlotConstants } from '../functionPlotConstants'
import type { MathFunctionItem } from '../MathFunctionItem'
import type { AxisRange, PlotView } from './plotView'
import { sampleCurve } from './sampleCurve'

/* Large libraries stand behind this: load it only where a plot is shown. */

use([LineChart, GridComponent, SVGRenderer])

/** Samples across the plot, about one for each pixel of a plot on a slide. */
const samples = 500

export interface PlotContent {
  /** Width and height, px. */
  size: number
  functions: readonly Pick<MathFunctionItem, 'id' | 'mathString' | 'lineColor'>[]
  view: PlotView
  /** Id of the function whose curve stands out. */
  highlighted?: string
}

/** Draws functions into a box of the page. */
export class FunctionPlot {
  private chart
  /** An expression that can't be evaluated has no curve. */
  private evaluate = memoize((expression: string) => {
    try {
      return plotExpression(expression)
    } catch {
      return () => NaN
    }
  })

  constructor(box: HTMLElement) {
    // Thumbnails are drawn outside the page, where boxes have no size.
    this.chart = init(box, null, { renderer: 'svg', width: 1, height: 1 })
  }

  draw({ size, functions, view, highlighted }: PlotContent) {
    const option: ComposeOption<GridComponentOption | LineSeriesOption> = {
      animation: false,
      grid: { ...functionPlotConstants.margin, outerBoundsMode: 'none' },
      xAxis: axis(view.x, { name: 'x', nameGap: 6 }),
      yAxis: axis(view.y, { name: 'y', nameGap: 6 }),
      series: functions.map(({ id, mathString, lineColor }) => ({
        id,
        type: 'line',
        silent: true,
        showSymbol: false,
        data: sampleCurve(this.evaluate(mathString), view, samples),
        lineStyle: { color: lineColor, width: id === highlighted ? 4 : 2 },
        z: id === highlighted ? 3 : 2,
      })),
    }
    if (this.chart.getWidth() !== size) this.chart.resize({ width: size, height: size })
    this.chart.setOption(option, { replaceMerge: ['series'] })
  }

  dispose() {
    this.chart.dispose()
  }
}

function axis({ start, end }: AxisRange, name: { name: string; nameGap: number }) {
  return {
    ...name,
    type: 'value' as const,
    min: start,
    max: end,
    splitNumber: 10,
    nameTextStyle: { fontSize: 14, color: '#191D26' },
    axisLine: {
      show: true,
      symbol: ['none', 'arrow'] satisfies [string, string],
      symbolSize: [8, 10],
      lineStyle: { color: '#191D26' },
    },
    axisTick: { show: false },
    axisLabel: {
      fontSize: 12,
      color: '#4E5969',
      showMinLabel: false,
      showMaxLabel: false,
      // Sums of steps aren't exact.
      formatter: (value: number) => String(Number(value.toPrecision(6))),
    },
    splitLine: { lineStyle: { color: '#E5E6EB' } },
  }
}
