/*
 * Checks how a slide fits its stage, how points are converted between page and slide, and how
 * elements are added and deleted, using a test kernel without real pointer input. `openSlide`
 * gives each test its own kernel, a stage of a chosen size and a list of the zooms told so far.
 * Slides measure 1280 by 720, and a zoom of 1 shows one 900 pixels wide; most expected numbers
 * follow from these two.
 */
import { expect, test } from 'vitest'
import type { SlideModel } from '../../core/slide/SlideModel'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService, SlideZoomRatio } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { Default } from '../../core/registry/DefaultElement'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { testKernel } from '../../testing/testKernel'

function openSlide({
  editMode = 'edit' as 'edit' | 'play',
  slides = 1,
  stageSize = { width: 1000, height: 600 },
  components = [] as ComponentDescriptor[],
} = {}) {
  const kernel = testKernel({ slides, components, config: { editMode } })
  const stage = kernel.get(IStageService)
  const service = kernel.get(ISlideService)
  const zooms: string[] = []
  // Subscribed before the stage gets its size, so the first fit is the first entry in `zooms`.
  service.onSlideZoomChange((zoom) => zooms.push(zoom))
  stage.resizeImmediately(stageSize)
  return { ...kernel, stage, service, zooms }
}

// While editing, 60 pixels are kept free in each direction: 1000 leaves 940, and 940 / 900 is
// 1.04. At 2000 by 600 the height decides, as 540 * 16 / 9 is 960. On the tiny stage the floor of
// 0.25 gives 225, wider than the stage itself.
for (const [name, editMode, width, height, displayWidth, zoom] of [
  ['with a margin while editing', 'edit', 1000, 600, 940, '1.04'],
  ['by its height on a wide stage', 'edit', 2000, 600, 960, '1.07'],
  ['but never tiny while editing', 'edit', 200, 150, 225, '0.25'],
  ['to the edge while playing', 'play', 200, 150, 200, '0.22'],
] as const)
  test(`a slide fits itself to the stage ${name}`, () => {
    const { service, zooms } = openSlide({ editMode, stageSize: { width, height } })
    expect(service.displayWidth).toBeCloseTo(displayWidth)
    expect(zooms).toEqual([zoom])
  })

test('a chosen zoom stays until the slide may fit itself again', () => {
  const { service, stage, zooms, get } = openSlide()
  service.setSlideZoom(1)
  // The same zoom again must not be told twice.
  service.setSlideZoom(1)
  stage.resizeImmediately({ width: 500, height: 300 })
  // Still 900 / 1280, so the smaller stage didn't change the chosen zoom.
  expect(get(IModelService).getModelSync<SlideModel>('slide-1')!.ctrlSlide.getScaleRatio()).toBe(0.703125)
  service.setSlideZoom(SlideZoomRatio.AUTO)
  service.setMinSlideZoomRatio(0.5)
  service.setSlideZoom(SlideZoomRatio.AUTO)
  // The resize adds no entry. Fitting 500 by 300 gives 240 * 16 / 9, about 427 pixels or 0.47, and
  // the minimum then raises it to 0.50.
  expect(zooms).toEqual(['1.04', '1.00', '0.47', '0.50'])
  expect(service.slideZoomMode).toBe('manual')
})

test('going to a slide of another shape fits it without telling of a zoom', () => {
  const { service, stage, zooms } = openSlide({ slides: 2, editMode: 'play' })
  service.setSize({ width: 960, height: 960 }, 'slide-2')
  stage.nextSlide()
  // A square slide on a stage of 1000 by 600 is bound by the height.
  expect(service.displayWidth).toBe(600)
  // The only entry is from opening the first slide.
  expect(zooms).toHaveLength(1)
})

test('points of the page are found on the slide, also on a turned one', () => {
  const { service, stage } = openSlide()
  // Makes one slide unit half a pixel: 900 / 1280 times this zoom is 0.5.
  service.setSlideZoom(1280 / 900 / 2)
  service.setSlidePosition({ x: 30, y: 20 })
  // The point lies 100 pixels right of the slide's corner at 30,20, which is 200 slide units.
  expect(service.getPointInSlide({ x: 130, y: 20 })).toEqual({ x: 200, y: 0 })
  expect(service.getPointInPage({ x: 200, y: 0 })).toEqual({ x: 130, y: 20 })
  expect(service.getSizeInPage({ width: 200, height: 100 })).toEqual({ width: 100, height: 50 })
  stage.setSlideRotation(180)
  // After half a turn the upper left corner on the page is the lower right one of the slide.
  // Rounding absorbs the small errors of the rotation.
  const { x, y } = service.getPointInSlide({ x: 30, y: 20 })
  expect([Math.round(x), Math.round(y)]).toEqual([1280, 720])
})

test('locked elements survive a deletion, which is undone as a whole', () => {
  const { service, get, addElement } = openSlide()
  const [plain, locked] = [addElement(), addElement({ isLocked: true })]
  const heard: string[][] = []
  service.onBeforeElementsDeleted((ids) => heard.push(ids))
  service.onElementsDeleted((ids) => heard.push(ids))
  const history = get(IHistoryService)
  history.doWithRecordAction(() => service.deleteElements([plain.id, locked.id]))
  expect(service.getElementIds()).toEqual([locked.id])
  expect(heard).toEqual([
    [plain.id, locked.id],
    [plain.id, locked.id],
  ])
  // One undo brings the element back, and in its old place before the locked one.
  history.undo()
  expect(service.getElementIds()).toEqual([plain.id, locked.id])
  history.doWithRecordAction(() => service.deleteElements([locked.id]))
  // Deleting only a locked element changes nothing, so no step is recorded.
  expect(history.getUndoStackLength()).toBe(0)
})

test('an element type completes or refuses what is added to a slide', () => {
  // Returning `undefined` refuses the element; returned data overrides what was given, so a `y` of
  // 5 becomes 9.
  const getCustomDataBeforeAdd = (_slideId: string, { x }: { x?: number }) => (x === 0 ? undefined : { y: 9 })
  const picky = { ...Default, type: 'Picky', entrance: { getCustomDataBeforeAdd } }
  const { service, get } = openSlide({ components: [picky] })
  const ids = service.addElements([
    { _type: 'Picky', x: 0 },
    { _type: 'Picky', x: 5, y: 5 },
  ])
  expect(ids).toHaveLength(1)
  expect(get(IModelService).getModelSync(ids[0])!.data.getSome(['x', 'y'])).toEqual({ x: 5, y: 9 })
  expect(service.addElements([{ _type: 'Shape' }], undefined, true, false)).toHaveLength(1)
  // The last call returned an id, yet the slide's list is still the one from before.
  expect(service.getElementIds()).toEqual(ids)
})

test('a picture lands in the middle of the slide on which it was inserted, as one step', async () => {
  const createPictureByFile = async () => ({ _type: 'Picture', width: 400, height: 300 })
  const picture = { ...Default, type: 'Picture', dataOperator: { createPictureByFile } }
  const { service, stage, get } = openSlide({ slides: 2, components: [picture] })
  const inserted = service.insertPicture(new File([], 'a.png'))
  // Changes the slide while the picture is still being made; it has to land on the slide where the
  // insertion began.
  stage.nextSlide()
  await inserted
  const [id] = service.getElementIds('slide-1')
  // The middle is (1280 - 400) / 2 = 440 across and (720 - 300) / 2 = 210 down.
  expect(get(IModelService).getModelSync(id)!.data.getSome(['x', 'y'])).toEqual({ x: 440, y: 210 })
  expect(get(ISelectionService).getSelectedElementIds()).toEqual([id])
  // A single undo removes the picture, so making and placing it left no second step.
  get(IHistoryService).undo()
  expect(service.getElementIds('slide-1')).toEqual([])
})
