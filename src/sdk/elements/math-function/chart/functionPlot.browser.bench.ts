/*
 * Measures how long a plot takes to redraw while its view is dragged, once without curves and once
 * with five. The empty run is the floor of the report, which sets the cost of the curves apart
 * from that of the grid.
 */
import { test } from 'vitest'
import { medianMs, report } from '../../../../../tools/benchmark'
import { functionPlotConstants } from '../functionPlotConstants'
import { FunctionPlot } from './FunctionPlot'
import { defaultPlotView, movePlotView } from './plotView'

const functions = ['tan(x)', '1/(x^2-4)', 'x^3/100-x', 'log(x,2)', 'sin(x)*sqrt(25-x)'].map((mathString, index) => ({
  id: mathString,
  mathString,
  lineColor: functionPlotConstants.plotLineColors[index],
}))

test('five curves follow a drag in every frame', async (context) => {
  const box = document.body.appendChild(document.createElement('div'))
  const plot = new FunctionPlot(box)
  const redrawMs = (curves: typeof functions) => {
    let view = defaultPlotView
    return medianMs(100, () => {
      // Every run moves the view, so the curves are sampled at new places each time.
      view = movePlotView(view, 0.2, 0.1)
      plot.draw({ size: 520, functions: curves, view })
      // Reading the height forces layout within the measured time.
      return box.offsetHeight
    })
  }
  // The grid and its labels are drawn in any case.
  const floor = await redrawMs([])
  const figure = await redrawMs(functions)
  plot.dispose()
  box.remove()
  report(context, { name: 'redraw 5 curves', figure, floor, unit: 'ms' })
})
