import { expect, test, vi } from 'vitest'
import { ICrossSlideElementService } from '../../kernel/ids/ICrossSlideElementService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { testKernel } from '../../testing/testKernel'

function playingOnSlide2({ stopPlayPageNumber = 0, editMode = 'play' as 'play' | 'edit', isMounted = true } = {}) {
  const kernel = testKernel({ slides: 5, config: { editMode } })
  const stage = kernel.get(IStageService)
  const layer = document.createElement('div')
  vi.spyOn(stage, 'getCrossSlideRef').mockReturnValue(isMounted ? layer : undefined)
  const service = kernel.get(ICrossSlideElementService)
  const elementBehavior = { _type: 'ElementBehavior', stopPlayPageNumber }
  const element = kernel.addElement({ elementBehavior }, 'slide-2')
  stage.jumpSlide(1)
  const sound = document.createElement('audio')
  service.add(element.id, sound)
  return { ...kernel, stage, layer, service, element, sound }
}

test('sound plays on up to the slide its element names, and not before its own slide', () => {
  for (const [path, isPlaying] of [
    [[2, 3], true],
    [[2, 4], false],
    [[0], false],
  ] as const) {
    const { stage, layer, service, element, sound } = playingOnSlide2({ stopPlayPageNumber: 4 })
    path.forEach((index) => stage.jumpSlide(index))
    expect([layer.contains(sound), service.get(element.id)]).toEqual([isPlaying, isPlaying ? sound : undefined])
  }
})

test('without a last slide, sound ends with its element, after its view was unmounted', () => {
  const { get, stage, layer, service, element, sound } = playingOnSlide2()
  const view = document.createElement('div')
  const unmount = vi.fn(() => expect(layer.contains(view)).toBe(true))
  service.add('timer', view, undefined, unmount, false)
  service.add(element.id, document.createElement('audio'))
  stage.jumpSlide(4)
  expect([...layer.children]).toEqual([sound, view])

  get(ISlideService).deleteElements([element.id], 'slide-2')
  service.remove('timer')
  expect([layer.children.length, unmount.mock.calls.length]).toEqual([0, 1])
})

test('an element whose model is gone does not keep the others playing', () => {
  const { get, stage, layer, service, element, addElement } = playingOnSlide2({ stopPlayPageNumber: 2 })
  const other = addElement({ elementBehavior: element.ctrlElement.getElementBehavior() }, 'slide-2')
  service.add(other.id, document.createElement('audio'))
  get(IModelService).deleteModel(element.id)
  stage.jumpSlide(3)
  expect([layer.children.length, service.get(other.id)]).toEqual([1, undefined])
})

test('nothing is kept while editing or while the stage is not shown', () => {
  for (const options of [{ editMode: 'edit' as const }, { isMounted: false }]) {
    const { service, element } = playingOnSlide2(options)
    expect(service.get(element.id)).toBeUndefined()
  }
})
