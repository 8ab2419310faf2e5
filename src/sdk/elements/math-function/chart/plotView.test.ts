/*
 * Checks that a view of the plane survives being stored as text and opened again. Some tests
 * compare the stored fields with fixed values, others go through both conversions and compare the
 * ranges, and the last one feeds in values that give no view.
 */
import { expect, test } from 'vitest'
import { createFuncViewerSaveInfo } from '../records/funcViewerRecords'
import { defaultPlotView, movePlotView, toChartViewSettings, toStoredPlotView, zoomPlotView } from './plotView'

const viewOf = (x: [number, number], y: [number, number]) => ({
  x: { start: x[0], end: x[1] },
  y: { start: y[0], end: y[1] },
})

// A centred edge is stored as 693, and half a view is 307 units. So a right edge at 100 in a span
// of 100 gives 693 + 307 = 1000, while a top edge at 0 would also give 1000 but is capped at 999.
for (const [view, basicSize, graduationTagValueStep, visualBounds] of [
  [viewOf([-50, 50], [-50, 50]), '12,12', '10,10', '693,693,614,614'],
  [viewOf([-10, 10], [-10, 10]), '12,12', '2,2', '693,693,614,614'],
  [viewOf([0, 100], [-50, 50]), '12,12', '10,10', '1000,693,614,614'],
  [viewOf([-50, 50], [-100, 0]), '12,12', '10,10', '693,999,614,614'],
  [viewOf([-7, 7], [-7, 7]), '8,8', '1,1', '687.6140350877193,698.3859649122807,614,614'],
] as const)
  test(`a view of ${view.x.start} to ${view.x.end} by ${view.y.start} to ${view.y.end} is stored`, () =>
    expect(toStoredPlotView(view)).toMatchObject({
      visualBounds,
      funcMeshSaveInfo: { basicSize, graduationTagValueStep },
    }))

test('a new plot has its axes in the middle', () =>
  expect(toChartViewSettings(createFuncViewerSaveInfo([]))).toEqual(viewOf([-15, 15], [-15, 15])))

test('views open again as they were left, however they were zoomed and moved', () => {
  let view = toChartViewSettings(createFuncViewerSaveInfo([]))
  const spans = new Set<number>()
  let lowestTop = 0
  for (const direction of [...Array(12).fill('out'), ...Array(12).fill('in')] as ('in' | 'out')[]) {
    // Zooming off centre and moving by fractions gives uneven edges. Twelve steps out reach the
    // largest span of 10,000 and stay there; twelve steps in then end at 1.
    view = movePlotView(zoomPlotView(view, direction, { x: 0.3, y: 0.8 }), view.x.end / 7, -view.x.end / 2)
    const span = view.x.end - view.x.start
    spans.add(Number(span.toPrecision(6)))
    lowestTop = Math.min(lowestTop, view.y.end)
    const reopened = toChartViewSettings(toStoredPlotView(view))
    for (const axis of ['x', 'y'] as const)
      for (const edge of ['start', 'end'] as const)
        expect(Math.abs(reopened[axis][edge] - view[axis][edge]) / span).toBeLessThan(1e-6)
  }
  // Proves that the loop reached views wholly below the x axis, whose top edge is stored
  // separately.
  expect(lowestTop).toBeLessThan(-100)
  expect([...spans].toSorted((a, b) => a - b)).toEqual([1, 2, 5, 10, 20, 50, 100, 200, 500, 1000, 2000, 5000, 10_000])
})

for (const end of [7, 12, 15, 70, 250])
  test(`a plot from -${end} to ${end} opens with that range`, () => {
    const view = viewOf([-end, end], [-end, end])
    const { x, y } = toChartViewSettings(toStoredPlotView(view))
    expect(x.end - x.start).toBe(2 * end)
    // Only the span returns exactly. For 7 the unit of 0.187 is stored as 0.19, so the right edge
    // opens at about 6.88.
    expect(x.end).toBeCloseTo(end, 0)
    expect(y.end).toBeCloseTo(end, 0)
  })

test('a plot with an unreadable view shows the usual one', () => {
  const stored = createFuncViewerSaveInfo([])
  expect(toChartViewSettings({ ...stored, visualBounds: '' })).toEqual(defaultPlotView)
  // A cell width of 0 makes the span infinite, which isn't accepted as a view.
  expect(toChartViewSettings({ ...stored, funcMeshSaveInfo: { ...stored.funcMeshSaveInfo, basicSize: '0' } })).toEqual(
    defaultPlotView,
  )
})
