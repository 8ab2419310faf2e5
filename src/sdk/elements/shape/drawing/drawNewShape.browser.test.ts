import { afterEach, beforeEach, expect, test } from 'vitest'
import { IDrawLayerService } from '../../../kernel/ids/IDrawLayerService'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IWidgetService } from '../../../kernel/ids/IWidgetService'
import { pointer } from '../../../testing/pointer'
import { pointerStage } from '../../../testing/pointerStage'
import type { LineShapeController } from '../model/LineShapeController'
import type { ShapeModel } from '../model/ShapeModel'
import { ShapeComponent } from '../ShapeComponent'
import { drawNewShape } from './drawNewShape'

let stage: Awaited<ReturnType<typeof pointerStage>>
beforeEach(async () => {
  stage = await pointerStage('play', [{ x: 1100, y: 600, path: 'M0 0L100 0L0 100Z' }], [ShapeComponent])
  stage.get(IWidgetService).init()
})
afterEach(() => stage.close())

/** Draws between points of the slide. */
async function draw(preset: string, ...points: [x: number, y: number][]) {
  drawNewShape(preset)
  await expect.poll(() => document.getElementById('styledDrawLayer')).not.toBeNull()
  await pointer.dragAlong(points.map(([x, y]) => stage.at(x, y)))
  await expect.poll(() => stage.get(IDrawLayerService).hasDrawLayer()).toBe(false)
  const [shape] = stage.get(ISelectionService).getSelectedElements() as unknown as ShapeModel[]
  const { x, y, width, height } = shape.ctrlElement.getPositionInfo()
  return { shape, box: [x, y, width, height] }
}

test('a click draws a shape in the picked colours, and one undo takes it away', async () => {
  const { shape, box } = await draw('Rectangle', [200, 150], [200, 150])
  expect(box).toEqual([200, 150, 100, 100])
  const { fill, stroke, strokeWidth } = shape.ctrlElement.getEditableProperty()
  expect([fill, stroke, strokeWidth]).toEqual(['rgba(54,125,218,1)', 'rgba(54,125,218,1)', 3])
  stage.get(IHistoryService).undo()
  expect(stage.get(ISlideService).getElementIds()).toEqual([stage.elements[0].id])
})

test('a line runs the way it was drawn, and a dragged end takes it elsewhere in one undo step', async () => {
  const { shape, box } = await draw('LineArrowEnd', [400, 300], [300, 200], [250, 180])
  expect(box).toEqual([250, 180, 150, 120])
  const line = shape.ctrlElement as LineShapeController
  const drawn = [
    { x: 400, y: 300 },
    { x: 250, y: 180 },
  ]
  expect(line.getEnds()).toEqual(drawn)

  const end = () => document.querySelector('.orvu-selection-corner[data-pos="1"]')
  await expect.poll(end).not.toBeNull()
  await pointer.dragAlong([stage.at(250, 180), stage.at(450, 250), stage.at(500, 300)])
  expect(line.getEnds().map(({ x, y }) => [x, Math.round(y)])).toEqual([
    [400, 300],
    [500, 300],
  ])
  // It lies flat now, right between its ends, and still is easy to hit.
  const place = () => document.querySelector('.orvu__svg-wrapper line')!.getBoundingClientRect()
  await expect.poll(() => place().y).toBeCloseTo(stage.at(0, 300).y, 0)
  expect(stage.get(ISelectionService).getTargetByPoint(450, 304)).toBe(shape.id)
  const history = stage.get(IHistoryService)
  expect(history.getUndoStackLength()).toBe(2)
  history.undo()
  expect(line.getEnds()).toEqual(drawn)

  line.setEnds([drawn[0], { x: 250, y: 301.6 }])
  await expect.poll(() => place().height).toBeLessThan(2)
  expect(place().width).toBeCloseTo(150, 0)
})
