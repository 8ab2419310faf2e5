/*
 * Drives the stage controller through a test kernel and checks both the resulting state and the
 * events it sends. `open` builds a kernel with the wanted number of slides and has four listeners
 * write into `heard`, in the order in which the events fire. `stage` and `heard` are shared by the
 * tests and replaced before each one.
 */
import { beforeEach, expect, test } from 'vitest'
import { IModelService } from '../../kernel/ids/IModelService'
import { testKernel } from '../../testing/testKernel'
import type { CtrlStage, StageEvents } from './CtrlStage'
import type { StageModel } from './StageModel'

let stage: CtrlStage
let heard: unknown[]

function open(slides: number) {
  const kernel = testKernel({ slides })
  stage = kernel.get(IModelService).getModelSync<StageModel>('stage', 'Stage')!.ctrlStage
  heard = []
  const note = (name: keyof StageEvents) => (payload: unknown) => heard.push([name, payload])
  stage.beforeSlideSwitch(note('BEFORE_SWITCH'))
  stage.onSlideSwitch(note('SLIDE_SWITCH'))
  stage.onSlideNumChange(note('SLIDE_NUM_CHANGE'))
  stage.onInitDataUpdate(note('INIT_DATA_UPDATE'))
  return kernel
}

// `void` drops the kernel that `open` returns, which the hook has no use for.
beforeEach(() => void open(5))

test('a jump stays within the slides and is told before and after', () => {
  stage.jumpSlide(9)
  expect(stage.getCurrSlideIndex()).toBe(4)
  expect(heard).toEqual([
    ['BEFORE_SWITCH', { currIdx: 0, nextIdx: 4 }],
    ['SLIDE_SWITCH', { curSlideId: 'slide-5', beforeSlideId: 'slide-1' }],
  ])
  // Index 4 is already current after the first jump was cut down from 9, so nothing more is heard.
  stage.jumpSlide(4)
  expect(heard).toHaveLength(2)
  stage.jumpSlide(-5)
  expect(stage.getCurrSlideId()).toBe('slide-1')
})

test('a switch is also told when the list brings another slide under the current index', () => {
  // The index stays 0 and now points to slide-2. No BEFORE_SWITCH is heard, because that belongs
  // to jumps.
  stage.deleteSlides(['slide-1'])
  expect(heard).toEqual([
    ['SLIDE_SWITCH', { curSlideId: 'slide-2', beforeSlideId: 'slide-1' }],
    ['SLIDE_NUM_CHANGE', undefined],
  ])
})

test('slides are inserted after the given one, and only known slides are put in order', () => {
  stage.insertSlides(['new'], 1)
  expect(stage.getSlideIds()).toEqual(['slide-1', 'slide-2', 'new', 'slide-3', 'slide-4', 'slide-5'])
  // Six slides have the indexes 0 to 5, so 6 lies outside and 'other' isn't inserted.
  stage.insertSlides(['other'], 6)
  stage.adjustSlideOrder(['slide-3', 'gone', 'slide-1'])
  expect(stage.getSlideIds()).toEqual(['slide-3', 'slide-1'])
})

for (const [name, before, slides, index] of [
  ['keeps the index', 1, ['a', 'b', 'c'], 1],
  ['takes the last slide when there are fewer', 4, ['a', 'b'], 1],
  ['has no current slide when it is empty', 1, [], -1],
] as const)
  test(`a reloaded board ${name}`, () => {
    stage.jumpSlide(before)
    stage.reset({ _type: 'Board', slides, unknown: 1 })
    expect(stage.getCurrSlideIndex()).toBe(index)
  })

test('a board that was empty shows its first slide when slides arrive', () => {
  // Leaves the index at -1, from which the second reset has to come back to 0.
  stage.reset({ slides: [] })
  stage.reset({ slides: ['a', 'b'] })
  expect(stage.getCurrSlideId()).toBe('a')
})

test('utility slots are independent of each other and never part of the history', () => {
  const View = () => null
  const first = stage.addUtilSlot(View, { x: 1 })
  const second = stage.addUtilSlot(View, { x: 2 }, 'unscrollSlot')
  second.update({ x: 3 })
  // Removing the first slot must leave the second one's handle and its props alone.
  first.remove()
  expect(stage.getSlots()).toMatchObject([{ component: View, type: 'unscrollSlot', props: { x: 3 }, update: 2 }])
  expect(() => first.update({})).toThrow('cant find component')
})

test('a model-backed slot lives and dies with its model', () => {
  // A fresh kernel with one slide takes the place of the one from `beforeEach`; the class of its
  // slide model serves as the slot's model.
  const kernel = open(1)
  const component = kernel.get(IModelService).getModelSync('slide-1')!.constructor as never
  const slot = stage.addSlot('lines', { _type: 'Lines' }, { type: 'Lines', model: component })
  expect(stage.getAllSlots()).toHaveLength(1)
  slot.remove()
  expect([stage.getAllSlots(), kernel.get(IModelService).isModelExist('lines')]).toEqual([[], false])
})
