import { afterEach, expect, test, vi } from 'vitest'
import { IEventService } from '../../kernel/ids/IEventService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { SaveRecord } from '../../model/SaveRecord'
import { pointer } from '../../testing/pointer'
import { testStage } from '../../testing/testStage'

let stage: ReturnType<typeof testStage>
afterEach(() => stage.close())

const drawn = () => document.querySelectorAll('.orvu-element-position')

/** Shows shapes on one slide, one pixel of the page for each of its units. */
async function open(editMode: 'play' | 'edit', shapes: SaveRecord[]) {
  stage = testStage({ slides: 1, editMode })
  const { get, addElement } = stage.kernel
  get(IStageService).resizeImmediately({ width: 1280, height: 720 })
  get(ISlideService).setSlideZoom(1280 / 900)
  const elements = shapes.map((fields) => addElement({ _type: 'Shape', ...fields }))
  stage.show()
  stage.takePointer()
  await expect.poll(() => drawn().length).toBe(shapes.length)
  await new Promise(requestAnimationFrame)
  await new Promise(requestAnimationFrame)
  const corner = document.querySelector('.orvu-slide')!.getBoundingClientRect()
  return {
    elements,
    selection: get(ISelectionService),
    slide: get(ISlideService),
    history: get(IHistoryService),
    at: (x: number, y: number) => ({ x: corner.x + x, y: corner.y + y }),
  }
}

const placeOf = ({ data }: { data: { getSome(keys: string[]): object } }) => data.getSome(['x', 'y'])

test('an element is dragged with one press, and one undo brings it back', async () => {
  const { elements, history, selection, at } = await open('play', [{ x: 100, y: 100 }])
  const revoked = vi.fn()
  stage.kernel.get(IEventService).on('stage.revoke', revoked)

  await pointer.press(at(120, 120))
  await pointer.drag(at(150, 130))
  await pointer.drag(at(170, 150))
  expect(drawn()[0].getBoundingClientRect()).toMatchObject(at(150, 130))
  expect(placeOf(elements[0])).toEqual({ x: 100, y: 100 })
  await pointer.release(at(170, 150))
  expect(placeOf(elements[0])).toEqual({ x: 150, y: 130 })
  expect([selection.getSelectedElementIds(), history.getUndoStackLength()]).toEqual([['element-1'], 1])

  history.undo()
  expect(placeOf(elements[0])).toEqual({ x: 100, y: 100 })
  expect(revoked).toHaveBeenCalledOnce()
})
