import { expect, test } from 'vitest'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { pointer } from '../../testing/pointer'
import { testStage } from '../../testing/testStage'

test('while animations are edited, elements show when theirs play and what they trigger', async () => {
  const stage = testStage({ slides: 1, editMode: 'edit' })
  const { kernel, show, takePointer } = stage
  const animation = (number: number, trigger: string, triggerSource = '') => ({
    id: `a${number}`,
    type: 'FadeIn',
    number,
    trigger,
    triggerSource,
    // A minute: what shows meanwhile is there to be looked at.
    duration: 600_000_000,
  })
  const own = [animation(3, 'After'), animation(1, 'Click'), animation(4, 'Click', 'stored-element-2')]
  kernel.addElement({ x: 200, y: 100, animations: own })
  kernel.addElement({ x: 700, y: 100, animations: [animation(2, 'Before')] })
  const service = kernel.get(IAnimationService)
  service.init()
  service.animation.switchAnimationNumberMark(true)
  service.animation.switchAnimationAlias(true)
  show()
  takePointer()
  const texts = () => [...document.querySelectorAll('.orvu-element-position')].map((element) => element.textContent)
  await expect.poll(texts).toEqual(['12★shape1', '1shape2'])

  const marks = [...document.querySelectorAll('.orvu__animation-number-mark')]
  for (const pressed of [marks[0], marks[3]]) {
    const { x, y } = pressed.getBoundingClientRect()
    await pointer.click({ x: x + 5, y: y + 5 })
    await expect.poll(() => marks.filter((mark) => mark.matches('.orvu__actived'))).toEqual([pressed])
  }

  const badges = () => document.querySelectorAll('[alt="触发源"]').length
  expect(badges()).toBe(1)
  service.previewElemAnimation('a1')
  await expect.poll(badges).toBe(0)
  service.cancelPreviewElementAnimation('a1')
  await expect.poll(badges).toBe(1)
  stage.close()
})
