import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { report } from '../../../../../tools/benchmark'
import { testStage } from '../../../testing/testStage'

const ELEMENTS = 300

const nextFrame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))
const drawnShapes = () => document.querySelectorAll('[data-orvu-cursor="move"]').length

/** In bytes, without what can be collected. */
async function usedHeap(): Promise<number> {
  await cdp().send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp().send('Runtime.getHeapUsage')
  return usedSize
}

const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]

async function msUntil(isDone: () => boolean, start = performance.now()) {
  while (!isDone()) await nextFrame()
  return performance.now() - start
}

/** The same nodes, mounted in one go. */
function mountBareNodes() {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const element = (index: number) => (
    <div key={index}>
      <div style={{ position: 'absolute', transform: `translate(${index}px, 0)` }}>
        <div style={{ transform: 'rotate(0deg)' }}>
          <div>
            <div style={{ background: 'red' }} />
          </div>
        </div>
      </div>
    </div>
  )
  const start = performance.now()
  flushSync(() => root.render(Array.from({ length: ELEMENTS }, (_, index) => element(index))))
  const ms = performance.now() - start
  root.unmount()
  return ms
}

test('a slide of 300 elements shows its first at once and is complete soon after', async (context) => {
  const stage = testStage({ slides: 2, editMode: 'edit' })
  const place = (index: number) => ({ _type: 'Shape', x: (index % 30) * 40, y: Math.floor(index / 30) * 60 })
  for (let index = 0; index < ELEMENTS; index++) stage.kernel.addElement(place(index), 'slide-2')
  stage.show()

  const firstBatches: number[] = []
  const completions: number[] = []
  const floors: number[] = []
  for (let round = 0; round < 7; round++) {
    stage.ctrlStage.jumpSlide(0)
    await msUntil(() => drawnShapes() === 0)
    const start = performance.now()
    stage.ctrlStage.jumpSlide(1)
    firstBatches.push(await msUntil(() => drawnShapes() > 0, start))
    completions.push(await msUntil(() => drawnShapes() === ELEMENTS, start))
    floors.push(mountBareNodes())
  }
  stage.close()

  const [firstBatch, complete, floor] = [firstBatches, completions, floors].map(median)
  report(context, { name: 'slide switch to the first batch', figure: firstBatch, floor: 1000 / 60, unit: 'ms' })
  report(context, { name: 'slide of 300 elements, complete', figure: complete, floor, unit: 'ms' })
  expect(firstBatch).toBeLessThan(100)
  expect(complete).toBeLessThan(500)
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
