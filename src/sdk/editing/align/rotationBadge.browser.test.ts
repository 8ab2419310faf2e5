import { afterEach, expect, test } from 'vitest'
import { IAlignService } from '../../kernel/ids/IAlignService'
import { testStage } from '../../testing/testStage'

let stage: ReturnType<typeof testStage>
afterEach(() => stage.close())

test('the angle of a turned element follows the pointer over the slide', async () => {
  stage = testStage({ slides: 1, editMode: 'edit' })
  stage.show()
  await expect.poll(() => document.querySelector('#slideContainer')).toBeTruthy()
  const align = stage.kernel.get(IAlignService)
  const badge = () => {
    const element = document.querySelector('.orvu-rotation-badge')
    if (!element) return undefined
    const slide = document.querySelector('#slideContainer')!.getBoundingClientRect()
    const { x, y } = element.getBoundingClientRect()
    return [element.textContent, Math.round(x - slide.x), Math.round(y - slide.y)]
  }

  align.alignStart('rotate', [], { x: 0, y: 0, width: 100, height: 100, rotation: 0 })
  align.updateParameter({ rotation: 43 }, { clientX: 100, clientY: 50 })
  await expect.poll(badge).toEqual(['45°', 120, 70])
  align.updateParameter({ rotation: 60.7 }, { clientX: 200, clientY: 80 })
  await expect.poll(badge).toEqual(['60°', 220, 100])
  align.alignEnd()
  await expect.poll(badge).toBeUndefined()
})
