import { afterEach, expect, test } from 'vitest'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { IWidgetService } from '../../../kernel/ids/IWidgetService'
import { pointer } from '../../../testing/pointer'
import { pointerStage } from '../../../testing/pointerStage'
import type { ShapeModel } from '../model/ShapeModel'
import { shapePresetTable } from '../presets/shapePresets'
import { ShapeComponent } from '../ShapeComponent'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

const points = () => [...document.querySelectorAll<HTMLElement>('.orvu__freeShape-adjustPoint')]
const middleOf = (node: Element) => {
  const { x, y, width, height } = node.getBoundingClientRect()
  return { x: x + width / 2, y: y + height / 2 }
}

async function select(name: string, fields: SaveRecord = {}) {
  const size = { width: 200, height: 100 }
  const preset = shapePresetTable[name]
  const record = {
    x: 300,
    y: 300,
    ...size,
    path: preset.path!(200, 100),
    thickness: 2,
    ...preset.model(size),
    ...fields,
  }
  stage = await pointerStage('edit', [record], [ShapeComponent])
  stage.get(IWidgetService).init()
  stage.get(ISelectionService).setSelectedElementIds([stage.elements[0].id])
  return stage.elements[0] as unknown as ShapeModel
}

test('dragging a handle of a turned shape reshapes it in one undo step', async () => {
  const shape = await select('RoundRectangle', { rotation: 90 })
  await expect.poll(points).toHaveLength(1)
  const handle = middleOf(points()[0])
  const original = shape.ctrlElement.getPath()
  await pointer.click(handle)
  expect(stage.get(IHistoryService).getUndoStackLength()).toBe(0)

  await pointer.press(handle)
  // The shape's upper edge runs down on the screen.
  await pointer.drag({ x: handle.x + 40, y: handle.y })
  expect(shape.ctrlElement.getPath()).toBe(original)
  await pointer.drag({ x: handle.x + 40, y: handle.y + 20 })
  expect(shape.ctrlElement.getIsAdjusting()).toBe(true)
  await pointer.release({ x: handle.x + 40, y: handle.y + 20 })

  expect(shape.ctrlElement.getAdjusts()[0].scaleX).toBeCloseTo(1 / 6 + 0.2)
  expect(shape.ctrlElement.getIsAdjusting()).toBe(false)
  await expect.poll(() => Math.round(middleOf(points()[0]).y - handle.y)).toBe(20)
  const history = stage.get(IHistoryService)
  expect(history.getUndoStackLength()).toBe(1)
  history.undo()
  expect(shape.ctrlElement.getPath()).toBe(original)

  await expect.poll(() => Math.round(middleOf(points()[0]).y - handle.y)).toBe(0)
  await pointer.press(handle)
  await pointer.drag({ x: handle.x, y: handle.y + 20 })
  history.undo()
  await pointer.release({ x: handle.x, y: handle.y + 30 })
  expect([shape.ctrlElement.getPath(), history.getUndoStackLength()]).toEqual([original, 0])
})

test('a fan gets the box of its new slice, which stays where it is', async () => {
  const shape = await select('Fan', { rotation: 30 })
  await expect.poll(points).toHaveLength(2)
  const [start, end] = points().map(middleOf)
  await pointer.press(end)
  await pointer.drag(stage.at(400, 300))
  await pointer.release(stage.at(400, 300))
  const { width, height } = shape.ctrlElement.getPositionInfo()
  expect(height).toBeLessThan(60)
  expect(width).toBeLessThan(200)
  await expect.poll(() => Math.round(middleOf(points()[0]).x)).toBe(Math.round(start.x))
  expect(Math.round(middleOf(points()[0]).y)).toBe(Math.round(start.y))
})

test('locked shapes and shapes without handles show none', async () => {
  await select('RoundRectangle', { isLocked: true })
  await expect.poll(() => document.querySelectorAll('.orvu__freeShape-adjustPoints')).toHaveLength(1)
  expect(points()).toHaveLength(0)
})
