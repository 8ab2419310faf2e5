/*
 * Exercises the slide's controller against a real slide model, writing through `ctrlSlide` and
 * reading back either there or from the data below it. A fresh kernel before each test keeps
 * element order and properties from carrying over.
 */
import { beforeEach, expect, test } from 'vitest'
import { IModelService } from '../../kernel/ids/IModelService'
import { testKernel } from '../../testing/testKernel'
import type { SlideModel } from './SlideModel'

let slide: SlideModel

beforeEach(() => {
  const kernel = testKernel()
  // No type is passed, so this relies on the test kernel having a typed record for `slide-1`.
  slide = kernel.get(IModelService).getModelSync<SlideModel>('slide-1')!
})

test('elements move by places, to the top and to the bottom', () => {
  const { ctrlSlide } = slide
  ctrlSlide.addElements(['a', 'b', 'c', 'd'])
  // Both go up one place: `a` passes `b`, and `c` passes `d`.
  ctrlSlide.changeElementOrder(['a', 'c'], 1)
  expect(ctrlSlide.getElementIds()).toEqual(['b', 'a', 'd', 'c'])
  // The moved ones keep their order among themselves, so `b` stays below `a` at the top.
  ctrlSlide.changeElementOrder(['b', 'a'], Infinity)
  expect(ctrlSlide.getElementIds()).toEqual(['d', 'c', 'b', 'a'])
  ctrlSlide.changeElementOrder(['b'], -Infinity)
  expect(ctrlSlide.getElementIds()).toEqual(['b', 'd', 'c', 'a'])
})

test('a note keeps its lines', () => {
  slide.ctrlSlide.setSlideNote('First\r\nSecond')
  expect(slide.ctrlSlide.getSlideNote()).toBe('First\nSecond')
  expect(slide.data.get('slideNote')).toMatchObject({ _type: 'Note', textLines: [{}, {}], sizeToContent: 'Height' })
})

test('properties are written and read by name; what a slide does not know is skipped', () => {
  const { ctrlSlide } = slide
  const source = { _type: 'HttpUri', url: 'https://pictures.test/a.png' }
  // `shape` is unknown and 2.5 is no whole number, so both are skipped. The duration is written
  // but not among the properties that can be read back.
  ctrlSlide.setEditableProperty([
    { property: 'shape', value: 1 },
    { property: 'duration', value: { ticks: 20 } },
    { property: 'theme', value: { themeId: 2.5 } },
    { property: 'background', value: { _type: 'ImageBrush', source } },
  ])
  expect(slide.data.get('duration')).toBe(20)
  expect(ctrlSlide.getEditableProperty(['background', 'theme', 'duration'])).toEqual({
    background: { color: undefined, source: source.url },
    theme: undefined,
  })
})

test('the stored slide has none of the fields that only the page needs', () => {
  // The keys are compared as a list, so their order counts too.
  expect(Object.keys(slide.data.toSaveInfo())).toEqual([
    'width',
    'height',
    'transitionKey',
    'background',
    'extensions',
    'elements',
    'duration',
    'slideNote',
    'animationOrders',
    'slideName',
    'themeForSlide',
    '_isBackgroundAlone',
    'id',
    '_type',
    'keepIndependentSize',
    '_unknownElements',
    '_unknownFields',
    '_isUnread',
  ])
})
