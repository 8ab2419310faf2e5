/*
 * Checks the stage service on small boards built by `openBoard`: stepping and its events, finding
 * slides by stored id, inserting, sorting and deleting, themes, resizing, and elements that show
 * on every slide. Many of the tests change the board, undo the change through the history service
 * and compare what is left. Services are taken from the same kernel as the stage, so they share
 * its models and history.
 */
import { expect, test, vi } from 'vitest'
import type { SlideModel } from '../../core/slide/SlideModel'
import { StageElementsExtensionComponent } from '../../core/stage-elements/StageElementsExtensionComponent'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IElementService } from '../../kernel/ids/IElementService'
import { IEventService } from '../../kernel/ids/IEventService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { recordStep } from '../history/recordStep'
import { testKernel, type ServiceDouble } from '../../testing/testKernel'

/**
 * The slides get the model ids `slide-1`, `slide-2` and so on, and the stored ids `stored-1`,
 * `stored-2`, which the tests below count on. A double stands in for the service it is paired
 * with.
 */
function openBoard(slides: number, doubles: ServiceDouble[] = []) {
  const kernel = testKernel({
    slides,
    components: [StageElementsExtensionComponent],
    doubles: [...doubles],
  })
  const slide = (id: string) => kernel.get(IModelService).getModelSync<SlideModel>(id, 'Slide')!
  return { ...kernel, stage: kernel.get(IStageService), slide }
}

test('hosts hear where each step has led to: on the same slide, to another one, or nowhere', async () => {
  let stepsLeft = 1
  // Plays one animation and stays; from then on each call turns the page and returns false.
  // `stage` is declared further down, which works because this runs only after that.
  const playNext = async () => {
    if (stepsLeft-- > 0) return true
    stage.nextSlide()
    return false
  }
  const { stage, get } = openBoard(2, [[IAnimationService, { playNext }]])
  const heard: unknown[] = []
  get(IEventService).on('slide.goto', (event) => heard.push(event))
  // The first step stays at index 0 and the second leads to index 1. The third starts on the last
  // slide and would lead to index 2 of two slides, so no event is sent for it.
  expect([await stage.next(), await stage.next(), await stage.next()]).toEqual([true, false, false])
  expect(heard).toEqual([
    { slideIndex: 0, slideId: 'stored-1', type: 'next' },
    { slideIndex: 1, slideId: 'stored-2' },
  ])
})

test('a slide is found by its stored id before it was ever shown', () => {
  const { stage, get } = openBoard(1)
  // Puts in the stored data only, without making a model, so the id has to be found by going
  // through the board's slides.
  get(IInitDataService).set('late', { _type: 'Slide', id: 'stored-late', elements: [] })
  stage.reset({ slides: ['slide-1', 'late'] })
  expect(stage.getSlideIdBySaveInfoId('stored-late')).toBe('late')
  stage.jumpSlideByDataId('stored-late')
  expect(stage.getCurrSlideIndex()).toBe(1)
  // Jumping to an unknown id falls back to the first slide, while looking the id up throws.
  stage.jumpSlideByDataId('unknown')
  expect(stage.getCurrSlideIndex()).toBe(0)
  expect(() => stage.getSlideIdBySaveInfoId('unknown')).toThrow('get slide model id fail, save info id: unknown')
})

test('a new slide follows the current one and is shown; its elements belong to it', async () => {
  const { stage, slide, get } = openBoard(2)
  const blankId = await stage.addSlideAndGoto({ color: '#ff0000', size: { width: 800 } })
  expect([stage.getCurrSlideId(), stage.getCurrSlideIndex()]).toEqual([blankId, 1])
  // Only a width was asked for, so the height of 720 comes from the board.
  expect(slide(blankId!).data.getSome(['width', 'height', 'background'])).toMatchObject({
    width: 800,
    height: 720,
    background: { color: '#ff0000' },
  })

  // Inserted after index 0, the copy lands at 1. The second element has no `_type` and is dropped,
  // which leaves one.
  const [copyId] = stage.insertSlides([{ _type: 'Slide', elements: [{ _type: 'Shape', x: 7 }, { x: 8 }] }], 0)
  expect(stage.indexOfSlide(copyId)).toBe(1)
  const elementIds = slide(copyId).data.get('elements')
  expect(elementIds).toHaveLength(1)
  expect(get(IModelService).getModelSync(elementIds[0])!.ctrlElement.getSlideId()).toBe(copyId)
})

test('added, sorted and deleted slides can be undone, and a slide is always shown', async () => {
  const { stage, get } = openBoard(2)
  const history = get(IHistoryService)
  // The number of slides and the current index, so `[3, 2]` means that the last of three is shown.
  const board = () => [stage.getSlideIds().length, stage.getCurrSlideIndex()]
  stage.jumpSlide(1)
  await stage.addSlideAndGoto()
  expect(board()).toEqual([3, 2])
  // Adding and jumping count as one step: a single undo removes the slide and goes back to index
  // 1.
  history.undo()
  expect(board()).toEqual([2, 1])
  history.redo()
  expect(board()).toEqual([3, 2])

  // Goes to index 3, after the current slide at 2. Undoing takes it away while it is shown, and
  // the stage has to settle on the last slide left.
  await stage.addSlide()
  stage.jumpSlide(3)
  history.undo()
  expect(board()).toEqual([3, 2])
  stage.deleteSlides(['slide-1'])
  stage.adjustSlideOrder(stage.getSlideIds().toReversed())
  // Deleting and sorting were a step each, so it takes two undos to bring back `slide-1` in its
  // old place.
  history.undo()
  history.undo()
  expect(stage.getSlideIds().slice(0, 2)).toEqual(['slide-1', 'slide-2'])
})

test('hosts hear where an undo leads to', () => {
  const { stage, slide, get } = openBoard(3)
  // The step changes `slide-1`, while the third slide is shown when it is undone.
  recordStep(() => slide('slide-1').data.set('slideName', 'new'))
  stage.jumpSlide(2)
  const heard = vi.fn()
  get(IEventService).on('slide.goto', heard)
  get(IHistoryService).undo()
  // There is no `type` in the event, as this wasn't a step forward or back.
  expect(heard).toHaveBeenCalledExactlyOnceWith({ slideIndex: 0, slideId: 'stored-1' })
})

test('sorting the slides keeps the current one on the stage', () => {
  const { stage } = openBoard(3)
  stage.jumpSlide(1)
  // Moves `slide-2` from index 1 to 0. Keeping the index would have brought `slide-3` onto the
  // stage.
  stage.adjustSlideOrder(['slide-2', 'slide-3', 'slide-1'])
  expect(stage.getCurrSlideId()).toBe('slide-2')
})

test('a theme is one step to undo, and leaves backgrounds alone that a slide has for itself', async () => {
  const { stage, slide, get } = openBoard(3)
  slide('slide-2').data.set('_isBackgroundAlone', true)
  const colors = () => stage.getSlideIds().map((id) => slide(id).data.get('background').color)
  const before = colors()
  const stored = () => stage.getSlideIds().map((id) => slide(id).data.toSaveInfo())
  const storedBefore = stored()
  await stage.applyTheme({
    themeId: 7,
    themeColor: '#123456',
    themeMaterials: { coverPage: 'data:image/png,cover' },
  })
  // The size of 5 is the length of `cover`, the data after the comma in the URI.
  expect(slide('slide-1').data.get('background').source).toMatchObject({ _type: 'BlobUri', _extraInfo: { size: 5 } })
  // The second slide keeps its own colour. The third gets the plain theme colour, because no
  // picture was given for content pages.
  expect(colors().slice(1)).toEqual([before[1], '#123456'])
  expect(await stage.generateBackground()).toMatchObject({ themeId: 7, background: { color: '#123456' } })
  // The theme's id reaches even the slide that keeps its background.
  expect(slide('slide-2').data.get('themeForSlide')?.themeId).toBe(7)
  get(IHistoryService).undo()
  expect(stored()).toEqual(storedBefore)
  expect((await stage.generateBackground()).themeId).toBeUndefined()
})

test('a window dragged larger resizes the stage once', () => {
  vi.useFakeTimers()
  try {
    const { stage } = openBoard(1)
    const resized = vi.fn()
    stage.onResize(resized)
    for (const width of [100, 200, 300]) stage.resize({ width, height: 100 })
    // The pause is 100 ms and starts again with each call, so nothing may arrive after 99; one
    // more millisecond delivers the last size only.
    vi.advanceTimersByTime(99)
    expect(resized).not.toHaveBeenCalled()
    vi.advanceTimersByTime(1)
    expect(resized.mock.calls).toEqual([[{ width: 300, height: 100 }]])
  } finally {
    // In `finally`, so that a failed expectation doesn't leave the fake timers on for later tests.
    vi.useRealTimers()
  }
})

test('elements of the stage show on every slide until they are deleted from any', () => {
  const { stage, get } = openBoard(2)
  const slideService = get(ISlideService)
  const [first, second] = stage.addStageElements([{ _type: 'Shape' }, { _type: 'Shape' }])
  expect(slideService.getElementIds('slide-2')).toEqual([first, second])
  expect(get(ISelectionService).getSelectedElementIds()).toEqual([first, second])
  // Deleted by way of the current slide, the element is gone from the extension and thus from each
  // slide.
  slideService.deleteElements([first])
  expect(slideService.getElementIds('slide-1')).toEqual([second])
  expect(stage.getExtensions()).toHaveLength(1)
})

test('a group that shows on every slide can be changed there, and its members stay on every slide without it', () => {
  const { stage, get } = openBoard(2)
  const groups = get(IGroupService)
  const history = get(IHistoryService)
  const members = ['left', 'right']
  members.forEach((id, index) =>
    get(IModelService).createModelByData(id, { _type: 'Shape', x: index * 100, y: 0, width: 50, height: 50 }),
  )
  // The members reach from x = 0 to 150, which is the group's width, so they are moved without
  // scaling: 0 becomes 300 and 100 becomes 400.
  const group = { _type: 'Group', x: 300, y: 100, width: 150, height: 50, elements: members }
  const [groupId] = stage.addStageElements([group])
  const places = () => members.map((id) => get(IElementService).getPositionInfo(id).x)
  expect(places()).toEqual([300, 400])

  const before = history.getActionInfo('slide-1')
  recordStep(() => get(IElementService).updatePosition(members[1], { x: 500, y: 100 }))
  expect(places()).toEqual([300, 500])
  // The group isn't in the slide's own list of elements, yet moving a member has to count as a
  // change of the slide.
  expect(history.getActionInfo('slide-1')).not.toEqual(before)

  recordStep(() => groups.unGroup(groupId))
  expect(get(ISlideService).getElementIds('slide-2')).toEqual(members)
  expect(places()).toEqual([300, 500])
})

test('a slide changed by undoing differs from the saved one, whatever was done on it meanwhile', () => {
  const { stage, slide, get } = openBoard(2)
  const history = get(IHistoryService)
  const [everywhere] = stage.addStageElements([{ _type: 'Shape' }])
  const edit = () => recordStep(() => slide('slide-1').data.set('slideName', 'new'))
  // Tells whether the info on `slide-1` differs after the change from what it was before.
  const since = (change: () => void) => {
    const saved = history.getActionInfo('slide-1')
    change()
    return history.getActionInfo('slide-1')['slide-1'] !== saved['slide-1']
  }
  edit()
  const isChangedFromElsewhere = since(() => {
    recordStep(() => get(IElementService).updatePosition(everywhere, { x: 5, y: 5 }))
    stage.jumpSlide(1)
    history.undo()
    // The first undo takes back the move, the second the renaming that was done before the info
    // was saved. `slide-1` then differs from its saved state, though another slide was shown when
    // undoing began.
    history.undo()
  })
  edit()
  const isChangedPastHistory = since(() => {
    // The undo after the mark must not lead back to the saved value.
    history.markSlideChanged('slide-1')
    history.undo()
  })
  expect([isChangedFromElsewhere, isChangedPastHistory]).toEqual([true, true])
})
