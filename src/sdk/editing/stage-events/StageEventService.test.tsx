/*
 * Runs StageEventService on a bare div with fake selection and slide services, sends it DOM events
 * and compares what its listeners heard.
 */
import { expect, test } from 'vitest'
import type { ISelectionService } from '../../kernel/ids/ISelectionService'
import type { ISlideService } from '../../kernel/ids/ISlideService'
import { StageEventService } from './StageEventService'

/**
 * The fake slide halves both coordinates, so page 40, 20 is told as 20, 10. Points and keys land
 * in one list.
 */
function serviceOn(selectedIds: string[]) {
  const selection = { getSelectedElementIds: () => selectedIds } as ISelectionService
  const slide = { getPointInSlide: ({ x, y }) => ({ x: x / 2, y: y / 2 }) } as ISlideService
  const service = new StageEventService(selection, slide)
  const heard: unknown[] = []
  service.onBlankDbClick((point) => heard.push(point))
  service.onCaptureKeydown(({ key }) => heard.push(key))
  const stage = document.createElement('div')
  service.initSlideContainer(stage)
  service.init(stage)
  const doubleClick = () => {
    const event = new MouseEvent('dblclick')
    // The MouseEvent constructor takes no page coordinates, so they are defined on the event
    // itself.
    stage.dispatchEvent(Object.defineProperties(event, { pageX: { value: 40 }, pageY: { value: 20 } }))
  }
  return { service, heard, stage, doubleClick }
}

test('a double-click on the blank slide is told in slide units, while no tool needs it', () => {
  const { service, heard, doubleClick } = serviceOn([])
  doubleClick()
  service.disableBlackDBClick()
  doubleClick()
  // Switched on again, so that the silence of the last double-click can only come from dispose.
  service.enableBlackDBClick()
  service.dispose()
  doubleClick()
  expect(heard).toEqual([{ x: 20, y: 10 }])
})

test('a double-click on an element is none on the slide', () => {
  const { heard, doubleClick } = serviceOn(['element'])
  doubleClick()
  expect(heard).toEqual([])
})

test('keys are heard before the elements can stop them', () => {
  const { heard, stage } = serviceOn([])
  const editor = stage.appendChild(document.createElement('textarea'))
  // The event never bubbles up to the stage, so only a capturing listener there can hear the key.
  editor.addEventListener('keydown', (event) => event.stopPropagation())
  editor.dispatchEvent(new KeyboardEvent('keydown', { key: 'a', bubbles: true }))
  expect(heard).toEqual(['a'])
})
