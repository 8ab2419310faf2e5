import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { report } from '../../../../../tools/benchmark'
import { ShapeComponent } from '../../../elements/shape/ShapeComponent'
import { costUntilFrame } from '../../../testing/frameCost'
import { testStage } from '../../../testing/testStage'

const nextFrame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))
const drawnShapes = () => document.querySelectorAll('.shape-component-container').length

async function drawn(isThere: (count: number) => boolean) {
  while (!isThere(drawnShapes())) await nextFrame()
}

/** In bytes, without what can be collected. */
async function usedHeap(): Promise<number> {
  await cdp().send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp().send('Runtime.getHeapUsage')
  return usedSize
}

const outline = 'M0 0L30 0L30 40L0 40Z'
const placeOf = (index: number) => ({ x: (index % 30) * 42, y: Math.floor(index / 30) * 20 })

/** What the browser alone needs for as many outlines in boxes of their own. */
function drawBareShapes(count: number) {
  const page = document.body.appendChild(document.createElement('div'))
  const shape = (index: number) => {
    const { x, y } = placeOf(index)
    return `<div style="position: absolute; left: ${x}px; top: ${y}px"><svg width="30" height="40"><path d="${outline}"/></svg></div>`
  }
  const markup = Array.from({ length: count }, (_, index) => shape(index)).join('')
  return costUntilFrame(
    ROUNDS,
    () => (page.innerHTML = markup),
    () => page.replaceChildren(),
  ).finally(() => page.remove())
}

const ROUNDS = 9

for (const count of [300, 1000])
  test(`turning to a slide of ${count} shapes`, { timeout: 120_000 }, async (context) => {
    const floor = await drawBareShapes(count)
    const stage = testStage({ slides: 2, editMode: 'edit', components: [ShapeComponent] })
    for (let index = 0; index < count; index++)
      stage.kernel.addElement({ _type: 'Shape', ...placeOf(index), width: 30, height: 40, path: outline }, 'slide-2')
    stage.show()
    const turnAway = async () => {
      stage.ctrlStage.jumpSlide(0)
      await drawn((shapes) => shapes === 0)
    }
    const turnTo = () => {
      stage.ctrlStage.jumpSlide(1)
      return drawn((shapes) => shapes === count)
    }
    const figure = await costUntilFrame(ROUNDS, turnTo, turnAway)
    stage.close()
    report(context, { name: `slide of ${count} shapes, until the last is drawn`, figure, floor, unit: 'ms' })
  })

test('switching slides 500 times leaves nothing behind', { timeout: 120_000 }, async (context) => {
  const stage = testStage({ slides: 2 })
  for (const slideId of stage.kernel.slideIds)
    for (let index = 0; index < 20; index++) stage.kernel.addElement({ _type: 'Shape', x: index * 40 }, slideId)
  stage.show()
  const switchSlides = async (times: number) => {
    for (let i = 0; i < times; i++) {
      stage.ctrlStage.jumpSlide(1 - stage.ctrlStage.getCurrSlideIndex())
      await nextFrame()
    }
  }
  await switchSlides(100)
  const before = await usedHeap()
  await switchSlides(500)
  const after = await usedHeap()
  stage.close()

  report(context, { name: 'heap after 500 slide switches', figure: after / 1e6, floor: before / 1e6, unit: 'MB' })
  expect(after).toBeLessThan(1.05 * before)
})
