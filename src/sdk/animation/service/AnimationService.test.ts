/*
 * Checks the animation service on a test kernel: the aliases and active animations that editors
 * see, a slide's transition in the terms of the catalogue, and the start of playback on a slide
 * whose model arrives late.
 */
import { expect, test } from 'vitest'
import type { SlideModel } from '../../core/slide/SlideModel'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IWidgetService } from '../../kernel/ids/IWidgetService'
import { testKernel } from '../../testing/testKernel'

test('editors list elements by their type and number, and see the animations of those selected', () => {
  const { get, addElement } = testKernel()
  const { animation } = get(IAnimationService)
  const types = ['Text', 'MathFormula', 'Text', 'PPTXShape']
  // Elements at even positions get two animations and the others an empty list, so the selection
  // below must yield the ids of the first and third alone.
  const elements = types.map((_type, index) =>
    addElement({ _type, animations: index % 2 ? [] : [{ id: `a${index}` }, { id: `b${index}` }] }),
  )
  const aliases = elements.map(({ id }) => animation.getElementAlias(id))
  expect(aliases).toEqual(['text1', 'math_formula1', 'text2', 'p_p_t_x_shape1'])
  expect(animation.getElementAlias('gone')).toBe('')

  get(ISelectionService).setSelectedElementIds(elements.map(({ id }) => id))
  expect(animation.getActAnimations()).toEqual(['a0', 'b0', 'a2', 'b2'])
})

// A stored key that belongs to a variant is split: "SlideToTop" gives the common name "SlideTo"
// and keeps the variant as the orientation. "Fade" has no variants, so no orientation is expected.
for (const [transitionKey, expected] of [
  ['', { animationType: '', duration: 7 }],
  ['Fade', { animationType: 'Fade', duration: 7 }],
  ['SlideToTop', { animationType: 'SlideTo', duration: 7, orientation: 'SlideToTop' }],
] as const)
  test(`a slide with the transition "${transitionKey}" tells it as the catalogue names it`, () => {
    const { get } = testKernel()
    get(IModelService).getModelSync<SlideModel>('slide-1')!.data.merge({ transitionKey, duration: 7 })
    expect(get(IAnimationService).getSlideAnimation('slide-1')).toEqual(expected)
  })

test('a slide that is parsed only after the jump to it starts when it is drawn', async () => {
  const doubles = [[IWidgetService, { toggleWidgetDisplay() {} }]] as const
  const { get } = testKernel({ slides: 1, config: { editMode: 'play' }, doubles })
  const [service, stage, models] = [get(IAnimationService), get(IStageService), get(IModelService)]
  // The stage knows the slide "late" by its id, but no model exists for it until further down.
  stage.reset({ slides: ['slide-1', 'late'] })
  service.init()
  const draw = () => get(ISlideService).triggerSlideMount()
  draw()
  stage.nextSlide()
  // False tells the caller that there was no step to take back.
  expect(await service.playPrev()).toBe(false)
  stage.nextSlide()

  // An "After" animation needs no click, so drawing the slide is enough to start it. Its duration
  // of 1e9 ticks is 100 seconds, far longer than the test takes.
  const animations = [{ id: 'a', number: 1, trigger: 'After', duration: 1e9 }]
  models.createModelByData('element', { _type: 'Shape', id: 'e', slideId: 'late', animations })
  models.createModelByData('late', { _type: 'Slide', id: 'l', elements: ['element'] })
  draw()
  // No command to play was given once the slide had been parsed, so the drawing alone has moved
  // the sequence on from 0.
  expect(service.getSwitchAnimationIndex()).toEqual({ index: 1 })
})
