/*
 * Previews elements on a hidden slide in a test kernel and checks their place, what happens to
 * selection and zoom meanwhile, and the pager that leads through them.
 */
import { createRoot } from 'react-dom/client'
import { flushSync } from 'react-dom'
import { afterEach, expect, test, vi } from 'vitest'
import type { SlideModel } from '../../core/slide/SlideModel'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { testKernel } from '../../testing/testKernel'

afterEach(() => vi.unstubAllGlobals())

/**
 * Gives a kernel in play mode with a hidden slide and three equal elements, plus the records that
 * a preview takes.
 */
async function openPreview() {
  // The expected sizes rest on this window, so it is fixed here and released after each test.
  vi.stubGlobal('outerWidth', 1600)
  vi.stubGlobal('outerHeight', 900)
  const kernel = testKernel({ config: { editMode: 'play' } })
  const stage = kernel.get(IStageService)
  await stage.addSlide({ isHiddenSlide: true })
  const hiddenSlide = kernel.get(IModelService).getModelSync<SlideModel>(stage.getHiddenSlide()!.id!)!
  const elements = [0, 1, 2].map(() => kernel.addElement({ width: 400, height: 100 }))
  return {
    ...kernel,
    stage,
    hiddenSlide,
    elements,
    records: elements.map(({ id }) => ({ id, width: 400, height: 100 })),
  }
}

test('a previewed element fills half of the window, in the middle of a slide that is not on the board', async () => {
  const { stage, hiddenSlide, elements, records } = await openPreview()
  stage.previewElementInHiddenSlide(records, 1)
  // Half of 1600 is 800, twice the element's width, so the height doubles to 200 as well. With x
  // 240 and y 260 its middle is at 640, 360.
  expect(elements[1].ctrlElement.getPositionInfo()).toMatchObject({ x: 240, y: 260, width: 800, height: 200 })
  expect(hiddenSlide.data.getSome(['elements', 'scaleRatio'])).toEqual({ elements: [elements[1].id], scaleRatio: 1 })
  expect(stage.getSlideIds()).toEqual(['slide-1'])
})

test('during a preview nothing is selected and nothing zooms; afterwards all is as before', async () => {
  const { stage, get, hiddenSlide, elements, records } = await openPreview()
  const selection = get(ISelectionService)
  const slide = get(ISlideService)
  // Selected before the preview, to see the selection go and come back.
  selection.setSelectedElementIds([elements[0].id])
  stage.previewElementInHiddenSlide(records)
  // Must have no effect during the preview: the zoom stays 1, while the same call below gives 2.
  slide.setSlideZoom(2)
  expect([selection.getSelectedElementIds(), slide.getSlideZoom()]).toEqual([[], 1])

  stage.setHiddenSlideState(false)
  slide.setSlideZoom(2)
  expect([selection.getSelectedElementIds(), slide.getSlideZoom()]).toEqual([[elements[0].id], 2])
  expect(hiddenSlide.data.get('elements')).toEqual([])
})

test('the pager goes from one previewed element to the next and ends the preview', async () => {
  const { stage, hiddenSlide, elements, records } = await openPreview()
  stage.previewElementInHiddenSlide(records, 1)
  const page = document.createElement('div')
  const root = createRoot(page)
  // Takes the component and props that the stage's first slot holds at that moment, so it has to
  // be called again after the preview is closed.
  const draw = () => {
    const [{ component: Pager, props }] = stage.ctrlStage.getSlots()
    flushSync(() => root.render(<Pager {...props} />))
  }
  const button = (name: string) => page.querySelector<HTMLButtonElement>(`[aria-label=${name}]`)!
  draw()
  // The preview began at index 1, counted from 0, which the pager shows as the second of three.
  expect(page.textContent).toBe('2 / 3')
  // flushSync has the pager's own update drawn before its text is read; no new draw is needed.
  flushSync(() => button('下一个').click())
  expect(page.textContent).toBe('3 / 3')
  expect(button('下一个').disabled).toBe(true)
  expect(hiddenSlide.data.get('elements')).toEqual([elements[2].id])
  button('关闭').click()
  draw()
  expect([page.textContent, stage.getHiddenSlideState()]).toEqual(['', false])
  root.unmount()
})
