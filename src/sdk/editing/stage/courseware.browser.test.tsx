/*
 * Loads boards of text slides into a kernel, renders the stage with React and then pages, zooms,
 * edits and resizes it through the services. A slide's text equals its stored id, so the text in
 * the DOM tells which slide is showing. `openCourseware` sets `root` and `container`, `shownText`
 * reads the latter, and the hook after each test clears both. React draws some time after a
 * service call returns, so the tests poll the DOM but read service state at once.
 */
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IInitDataProvider } from '../../kernel/ids/IInitDataProvider'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IStorageService, type StorageModel } from '../../kernel/ids/IStorageService'
import { registerCoreComponents } from '../../startup/registerCoreComponents'
import { sampleText } from '../../testing/sampleElements'
import { testKernel } from '../../testing/testKernel'
import { recordStep } from '../history/recordStep'
import { scrollEditingTextToCenter } from '../slide/scrollEditingTextToCenter'

let root: Root
let container: HTMLElement
// Unmounting comes first, so that effects are cleaned up while their elements are still in the
// page.
afterEach(() => {
  root.unmount()
  container.remove()
})

/** A storage that holds what it is given. */
const storage = {
  currentStorageModel: undefined as StorageModel | undefined,
  openByModel: (model: StorageModel) => void (storage.currentStorageModel = model),
  onSlideParsed: () => ({ dispose() {} }),
}

/** Opens slides that show their own stored id. */
async function openCourseware(slideIds: string[], slideId?: string) {
  const { get } = testKernel({
    slides: 0,
    config: { editMode: 'play', options: { userInterface: { kernel: { slide: { enableOverflow: true } } } } },
    doubles: [[IStorageService, storage]],
  })
  registerCoreComponents()
  get(IComponentService).setComponent('Text', sampleText)
  const stage = get(IStageService)
  const slide = get(ISlideService)
  const switched = vi.fn()
  // Listening starts before the data is loaded, so a switch fired by the opening itself would be
  // counted too.
  stage.onSlideSwitch(switched)

  const slides = slideIds.map((id) => ({
    _type: 'Slide',
    id,
    elements: [{ _type: 'Text', id: `text of ${id}`, x: 0, y: 0, width: 500, height: 50, richText: { text: id } }],
  }))
  // The board lists only ids; the slide records carry the same ids, and that is what ties the two
  // together.
  const data: StorageModel = { board: { _type: 'Board', slides: slideIds }, slides }
  await get(IInitDataProvider).buildWithSaveInfoData({ type: 'model', data, options: { slideId } })
  stage.resizeImmediately({ width: 1280, height: 720 })
  container = document.body.appendChild(document.createElement('div'))
  root = createRoot(container)
  root.render(<ElementContainer id="stage" type="Stage" />)
  return { stage, slide, switched, history: get(IHistoryService) }
}

/**
 * Gives undefined until the container is drawn, so a poll goes on instead of failing. The texts of
 * all elements on the slide are joined.
 */
const shownText = () => container.querySelector('#slideContainer')?.textContent

test('a courseware opens on the wanted slide, fills the stage and is paged through', async () => {
  const { stage, slide, switched } = await openCourseware(['one', 'two', 'three'], 'two')
  await expect.poll(shownText).toBe('two')
  expect([stage.getSlideIds().length, stage.getCurrSlideIndex(), slide.displayWidth]).toEqual([3, 1, 1280])
  expect(container.querySelector('.orvu-slide')!.getBoundingClientRect()).toMatchObject({ width: 1280, height: 720 })
  // Opening on the second slide is no switch. The two counted below are the step to 'three' and
  // the jump to 'one'.
  expect(switched).not.toHaveBeenCalled()

  stage.nextSlide()
  await expect.poll(shownText).toBe('three')
  stage.jumpSlide(0)
  await expect.poll(shownText).toBe('one')
  expect(switched).toHaveBeenCalledTimes(2)
})

test('a text far down on a zoomed slide is brought to the middle of the stage, wherever that was scrolled to', async () => {
  const { stage, slide } = await openCourseware(['one'])
  await expect.poll(shownText).toBe('one')
  // The middle of this text is at 800, 425. At zoom 4 that is 3200, 1700 from the slide's corner,
  // far outside a stage of 1280 by 720.
  slide.addElements([{ _type: 'Text', x: 700, y: 400, width: 200, height: 50 }], undefined, false)
  slide.setSlideZoom(4)
  // The second child is the added text, after the one the slide came with. It is null until drawn,
  // which the poll waits for.
  const textArea = () => container.querySelector<HTMLElement>('#slideContainer > :nth-child(2) > *')!
  await expect.poll(textArea).not.toBeNull()
  for (const scrollTop of [0, 1200]) {
    stage.setSlideScrollOffset({ y: scrollTop })
    scrollEditingTextToCenter(textArea(), stage)
    const { x, y, width, height } = textArea().getBoundingClientRect()
    expect([Math.round(x + width / 2), Math.round(y + height / 2)]).toEqual([640, 360])
  }
})

test('what shows on every slide goes and comes with undo and redo, also on another slide', async () => {
  const { stage, history } = await openCourseware(['one', 'two'])
  // The leading space makes the joined text read 'two logo'. The undo below runs while the second
  // slide shows, not the one the text was added on.
  recordStep(() => stage.addStageElements([{ _type: 'Text', richText: { text: ' logo' } }], false))
  stage.jumpSlide(1)
  await expect.poll(shownText).toBe('two logo')
  history.undo()
  await expect.poll(shownText).toBe('two')
  history.redo()
  await expect.poll(shownText).toBe('two logo')
})

test('an empty courseware shows an empty stage', async () => {
  const { stage } = await openCourseware([])
  await expect.poll(() => container.querySelector('#StageWrap')).not.toBeNull()
  // Resizing after the first drawing checks that a stage without slides still follows its size.
  stage.resizeImmediately({ width: 640, height: 360 })
  await expect.poll(() => container.querySelector<HTMLElement>('#StageWrap')!.offsetWidth).toBe(640)
})
