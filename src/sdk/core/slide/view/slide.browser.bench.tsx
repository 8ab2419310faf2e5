import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../../tools/benchmark'
import { testStage } from '../../../testing/testStage'

const ELEMENTS = 300

const nextFrame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))
const drawnShapes = () => document.querySelectorAll('[data-orvu-cursor="move"]').length

async function msUntil(isDone: () => boolean, start: number) {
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
  await nextFrame()
  await nextFrame()

  const start = performance.now()
  stage.ctrlStage.jumpSlide(1)
  const firstBatch = await msUntil(() => drawnShapes() > 0, start)
  const complete = await msUntil(() => drawnShapes() === ELEMENTS, start)
  stage.close()

  const floor = mountBareNodes()
  report(context, { name: 'slide switch to the first batch', figure: firstBatch, floor: 1000 / 60, unit: 'ms' })
  report(context, { name: 'slide of 300 elements, complete', figure: complete, floor, unit: 'ms' })
  expect(firstBatch).toBeLessThan(100)
  expect(complete).toBeLessThan(500)
})
