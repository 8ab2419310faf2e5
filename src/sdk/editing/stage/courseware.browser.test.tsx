import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import { registerCoreComponents } from '../../core/registry/registerCoreComponents'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { sampleText } from '../../testing/sampleElements'
import { testKernel } from '../../testing/testKernel'

let root: Root
let container: HTMLElement
afterEach(() => {
  root.unmount()
  container.remove()
})

function open(slides: number, size = { width: 1280, height: 720 }) {
  const kernel = testKernel({
    slides,
    config: { editMode: 'play' },
    doubles: [
      [ISelectionService, { getSelectedElementIds: () => [], enableSelection() {}, setSelectedElementIds() {} }],
    ],
  })
  registerCoreComponents()
  kernel.get(IComponentService).setComponent('Text', sampleText)
  kernel.slideIds.forEach((slideId, index) =>
    kernel.addElement({ _type: 'Text', richText: { text: `slide ${index + 1}` } }, slideId),
  )
  const stage = kernel.get(IStageService)
  const slide = kernel.get(ISlideService)
  stage.resizeImmediately(size)
  container = document.body.appendChild(document.createElement('div'))
  root = createRoot(container)
  root.render(<ElementContainer id="stage" type="Stage" />)
  return { kernel, stage, slide }
}

const shownText = () => container.querySelector('#slideContainer')?.textContent

test('a courseware fills the stage and is paged through', async () => {
  const { stage } = open(3)
  await expect.poll(shownText).toBe('slide 1')
  expect(container.querySelector('.orvu-slide')!.getBoundingClientRect()).toMatchObject({ width: 1280, height: 720 })
  stage.nextSlide()
  await expect.poll(shownText).toBe('slide 2')
  stage.jumpSlide(99)
  await expect.poll(shownText).toBe('slide 3')
})

test('an empty board shows an empty stage', async () => {
  const { stage } = open(0)
  await expect.poll(() => container.querySelector('#StageWrap')).not.toBeNull()
  stage.resizeImmediately({ width: 640, height: 360 })
  await expect.poll(() => container.querySelector<HTMLElement>('#StageWrap')!.offsetWidth).toBe(640)
})
