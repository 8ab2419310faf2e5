import { afterEach, expect, test } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IStageService } from '../../kernel/ids/IStageService'
import { testStage } from '../../testing/testStage'

let stage: ReturnType<typeof testStage>
afterEach(() => stage.close())

const [appearance, disappearance, emphasis] = ['Appearance', 'Disappearance', 'Emphasis'].map((category) => ({
  category,
}))
const rightToLeft = { orientation: 'RightToLeft' }
const growing = { startSize: { width: 1, height: 1 }, endSize: { width: 2, height: 2 } }

/** Places in slide units: left, top, width, height. */
for (const [type, fields, progress, expected] of [
  [
    'DiagonalWipeIn',
    { ...appearance, orientation: 'LeftTopToRightBottom' },
    0.5,
    'polygon(0px 0px, 50px 0px, 50px 25px, 0px 25px)',
  ],
  ['DiagonalWipeOut', { ...disappearance, ...rightToLeft }, 0.5, 'polygon(0px 0px, 50px 0px, 50px 50px, 0px 50px)'],
  ['TranslateIn', { ...appearance, ...rightToLeft }, 0, [1280, 100, 100, 50]],
  ['JumpOut', { ...disappearance, ...rightToLeft }, 0.25, [175, 40, 100, 50]],
  ['Bounce', emphasis, 0.75, [200, 60, 100, 50]],
  ['RotationEmphasis', { ...emphasis, end: 180 }, 0.5, [225, 75, 50, 100]],
  ['Zoom', { ...emphasis, ...growing }, 0.5, [175, 88, 150, 75]],
  ['Line', { ...emphasis, path: 'M20 0 h100' }, 0.5, [270, 100, 100, 50]],
] as [type: string, fields: SaveRecord, progress: number, expected: string | number[]][])
  test(`${type} at ${progress * 100} % of its time`, async () => {
    stage = testStage({ slides: 1 })
    const { kernel, show, rendered } = stage
    const animation = { type, id: 'a', number: 1, trigger: 'Click', repeatBehavior: 1, duration: 50_000_000, ...fields }
    kernel.addElement({ x: 200, y: 100, width: 100, height: 50, animations: [animation] })
    kernel.get(IAnimationService).init()
    show()
    await expect.poll(() => rendered.mock.calls.length).toBeGreaterThan(0)
    await kernel.get(IStageService).next()

    const box = document.querySelector('.orvu-effect')!
    await expect.poll(() => box.getAnimations()).toHaveLength(1)
    const [run] = box.getAnimations()
    run.pause()
    run.currentTime = progress * 5000
    if (typeof expected === 'string') {
      expect(getComputedStyle(box).clipPath).toBe(expected)
      return
    }
    const slide = document.querySelector('#slideContainer')!.getBoundingClientRect()
    const { x, y, width, height } = box.getBoundingClientRect()
    const units = (pixels: number) => Math.round((pixels * 1280) / slide.width)
    expect([x - slide.x, y - slide.y, width, height].map(units)).toEqual(expected)
  })
