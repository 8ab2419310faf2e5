import { expect, test } from 'vitest'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'
import type { ElementModel } from '../../model/ElementModel'
import { testKernel } from '../../testing/testKernel'
import { buildCoursewareSaveInfo, buildSlideSaveInfo } from './saveInfoBuilder'

const entrance = [{ _type: 'Animation', type: 'FadeIn' }]

function openSlides() {
  const ink = [{ _type: 'Sketchpad' }]
  const kernel = testKernel({
    slides: 2,
    doubles: [
      [ISketchpadService, { extractAllSketchpadModelData: () => ink }],
      [
        IAnimationService,
        { getElementInitialVisibility: ({ data }: ElementModel) => data.get('animations').length === 0 },
      ],
    ],
  })
  const member = kernel.addElement({ _type: 'Remark', id: 'member' }, 'slide-2')
  kernel.addElement({ _type: 'Remark', id: 'remark' })
  const animated = kernel.addElement({ id: 'animated', animations: entrance })
  const still = kernel.addElement({ id: 'still' })
  kernel.addElement({ _type: 'Group', id: 'group', elements: [member.id] })
  return { ...kernel, animated, still, ink }
}

test('a slide becomes a record with its elements, helpers of the editor left out', () => {
  openSlides()
  const { id, elements } = buildSlideSaveInfo('slide-1')
  expect(id).toBe('stored-1')
  expect(elements).toMatchObject([
    { id: 'animated', animations: entrance },
    { id: 'still' },
    { id: 'group', elements: [{ id: 'member' }] },
  ])
})

test('a courseware can be had as it looks before its animations', () => {
  const { animated, still, ink } = openSlides()
  animated.data.set('hasInitElementShow', true)
  still.data.set('animations', entrance)
  still.data.set('hasInitElementShow', false)
  const { board, slides, sketchpads } = buildCoursewareSaveInfo({ needAnimation: true })
  expect(board.slides).toEqual(['stored-1', 'stored-2'])
  expect(slides[0].elements).toMatchObject([{ id: 'animated', animations: [] }, { id: 'group' }])
  expect(animated.data.get('animations')).toEqual(entrance)
  expect(sketchpads).toBe(ink)
})
